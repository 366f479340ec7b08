/*
 * A table of role names as people may write them checks which icon name nomeDoIconeDaFuncao picks,
 * covering accents, capitals, whole-word patterns, the order of patterns and the fallback.
 */
import { nomeDoIconeDaFuncao } from '@/features/schedules/icone-da-funcao';

// "Cantina" must miss the singers' "cant", and "Somos" must not pass for "som".
test.each([
  ['Ministro de louvor', 'MicVocal'],
  ['Cantor', 'Mic'],
  ['Voz principal', 'Mic'],
  ['Contrabaixo', 'Guitar'],
  ['Percussão', 'Drum'],
  ['Piano e teclado', 'Piano'],
  ['Órgão', 'KeyboardMusic'],
  ['SOM', 'SlidersHorizontal'],
  ['Somos', 'UserRound'],
  ['In-ear', 'Headphones'],
  ['Telão', 'Projector'],
  ['OBS', 'Clapperboard'],
  ['Transmissão', 'Radio'],
  ['Câmera', 'Video'],
  ['Fotografia', 'Camera'],
  ['Luz', 'Lightbulb'],
  ['Tela', 'MonitorPlay'],
  ['Berçário', 'Baby'],
  ['Recepção', 'DoorOpen'],
  ['Segurança', 'ShieldCheck'],
  ['Estacionamento', 'Car'],
  ['Cantina', 'Coffee'],
  ['Diácono', 'HandHeart'],
  ['Banda', 'Music'],
  ['Mídia', 'UserRound'],
  [undefined, 'UserRound'],
])('the icon of %j is %s', (funcao, nome) => {
  // Names are compared rather than components, so a failure prints readable text.
  expect(nomeDoIconeDaFuncao(funcao)).toBe(nome);
});
