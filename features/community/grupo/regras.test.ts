/*
 * Runs the group's rules on small made-up records with fixed days for today, so no result depends
 * on when the tests run. Banners, one cell and the prayer requests are built from rows shaped like
 * the server's, which puts the row readers under test along with the rules that use their output.
 * Verses and studies are written out directly.
 */
import { bannerDaLinha, celulaDaLinha, pedidoDaLinha } from '@/features/community/grupo/registros';
import {
  autorDoPedido,
  diaDoRegistro,
  ordenarPedidos,
  proximaOrdem,
  quandoEOnde,
  situacaoDoBanner,
  validarBanner,
  validarCelula,
  validarEstudo,
  versiculoDeHoje,
} from '@/features/community/grupo/regras';

const banners = (...ordens: number[]) =>
  ordens.map((ordem, i) => bannerDaLinha({ id: 'ABC'[i], ministerio_id: 'm', ordem }));

test('a banner ends after its last day, and may keep it when it is edited', () => {
  const [banner] = banners(4);
  if (!banner) throw new Error('no banner');
  expect(proximaOrdem([banner])).toBe(5);
  // The last day itself still counts as on air.
  expect(situacaoDoBanner({ ...banner, ativoAte: '2027-11-15' }, '2027-11-15').texto).toBe(
    'No ar · até 15/11',
  );
  expect(situacaoDoBanner({ ...banner, ativoAte: '2027-11-02' }, '2027-11-15').texto).toBe(
    'Encerrado · até 02/11',
  );
  const campos = { imagem: 'x', titulo: '', etiqueta: '', subtitulo: '', link: '' };
  const erro = (ativoAte: string, guardado?: string) =>
    validarBanner({ ...campos, ativoAte }, '2027-11-15', guardado).ativoAte;
  expect(erro('2027-11-15')).toBeUndefined();
  expect(erro('2027-11-14')).toBe('Escolha hoje ou um dia depois.');
  // The same past day as above passes now, because it equals the one the banner already had.
  expect(erro('2027-11-14', '2027-11-14')).toBeUndefined();
});

test('without a verse for today the latest one before it stands there', () => {
  const dias = ['2027-03-11', '2027-03-09', '2027-03-08'];
  const lista = dias.map((data) => ({
    id: data,
    ministerioId: 'm',
    referencia: '',
    texto: '',
    data,
  }));
  // The 11th is still to come and drops out; of the 9th and the 8th, the later wins. With only the
  // 11th in the list nothing is left.
  expect(versiculoDeHoje(lista, '2027-03-10')?.data).toBe('2027-03-09');
  expect(versiculoDeHoje(lista.slice(0, 1), '2027-03-10')).toBeUndefined();
});

test.each([' 2025 ', '1899', '3000', '25', '20a5'])('the year %j', (ano) => {
  // 1899 and 3000 have four digits but lie just outside the range; 25 and 20a5 fail on their
  // shape.
  expect(validarEstudo({ titulo: 'Rute', ano }).ano).toBe(ano === ' 2025 ' ? 2025 : undefined);
});

test('a cell without a weekday has none; hours are those of a day', () => {
  const celula = celulaDaLinha({ hora: '19:30', bairro: ' Centro ' });
  expect(quandoEOnde(celula)).toBe('19:30 · Centro');
  // Sunday is 0, so a plain truth test on the weekday would lose it.
  expect(quandoEOnde({ ...celula, diaSemana: 0 })).toBe('Domingo, 19:30 · Centro');
  const hora = (hora: string) => validarCelula({ nome: 'x', liderUserId: 'x', hora }).hora;
  expect(['00:00', '23:59', '9:30', '24:00'].map((h) => hora(h) === undefined)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});

test('whoever asked without a name has none anywhere; the featured come first', () => {
  const anonimo = pedidoDaLinha({
    id: '1',
    anonimo: true,
    autor_nome: 'Ana',
    created_at: '2027-01-02',
  });
  expect(JSON.stringify(anonimo)).not.toContain('Ana');
  expect(autorDoPedido(anonimo)).toBe('Anônimo');
  const antigo = pedidoDaLinha({ id: '2', destaque: true, criado_em: '2026-01-02' });
  // The featured request wins although it is almost a year older.
  expect(ordenarPedidos([anonimo, antigo]).map(({ id }) => id)).toEqual(['2', '1']);
  // One in the morning UTC on the 10th is still the evening of the 9th at the church.
  expect(diaDoRegistro('2027-05-10T01:00:00Z')).toBe('09/05');
});
