import { corrigirPresenca, presencaNo } from '@/local-church/presenca';
import { abrirIgreja } from '@/local-church/test-api';

test("the leader's word stands above the check-in, and that above the closed window", async () => {
  const { church, como, hoje, mudarHora } = abrirIgreja('23:00');
  church.eventos.change(`vigilia-${hoje}`, { hora_fim: '23:30' });
  const vigilia = church.eventos.get(`vigilia-${hoje}`);
  if (!vigilia) throw new Error('Hoje não tem culto.');
  const presenca = (quem: string) => presencaNo(church, 'min-louvor', vigilia)(`pessoa-${quem}`);
  const corrigir = (quem: string, status: 'presente' | 'falta' | null) =>
    corrigirPresenca(church, 'min-louvor', vigilia.id, `pessoa-${quem}`, status);

  await como('ana')('POST /api/minha-presenca');
  expect(presenca('tiago')).toBeNull();
  mudarHora('23:31');
  const { id = '', itens = [] } = church.escalas.get(`louvor-${hoje}`) ?? {};
  church.escalas.change(id, {
    itens: itens.map((lugar) => ({
      ...lugar,
      precisa_substituto: lugar.pessoa_id === 'pessoa-lucas',
    })),
  });
  expect(['ana', 'tiago', 'lucas', 'caio'].map(presenca)).toEqual([
    { status: 'presente', origem: 'checkin' },
    { status: 'falta', origem: 'auto' },
    { status: 'justificada', origem: 'auto' },
    null,
  ]);

  for (const quem of ['ana', 'tiago', 'caio']) {
    const abaixo = presenca(quem);
    const status = quem === 'ana' ? 'falta' : 'presente';
    corrigir(quem, status);
    expect(presenca(quem)).toEqual({ status, origem: 'manual' });
    corrigir(quem, null);
    expect(presenca(quem)).toEqual(abaixo);
  }
});
