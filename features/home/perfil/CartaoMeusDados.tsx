/*
 * Shows the member's own data as a card of rows, one for each entry of LINHAS. The same rows serve
 * while loading and afterwards, with a blank bar in place of the value until cadastro is there. A
 * press on any loaded row opens the same editing as the button in the header. Only a failure with
 * nothing to show replaces the rows, with a single one that tries again.
 */
import type { LucideIcon } from 'lucide-react-native';
import { StyleSheet, Text, View } from 'react-native';
import { dataPorExtenso } from '@/core/domain/datas';
import { comoDia } from '@/core/domain/form-dates';
import { fundoDeMatiz, textoSobreMatiz } from '@/design/colors';
import { Cake, Mail, MapPin, Pencil, Phone } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { CabecalhoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import type { MeuCadastro } from '@/features/home/perfil/meu-cadastro';

/**
 * The order here is the order on the card. The label is also the row's React key, so no two may be
 * alike.
 */
const LINHAS: readonly {
  rotulo: string;
  icone: LucideIcon;
  /**
   * Gives an empty text for what isn't known, which the row turns into "Adicionar".
   */
  valor: (cadastro: MeuCadastro) => string;
}[] = [
  { rotulo: 'Celular', icone: Phone, valor: ({ telefone }) => telefone },
  { rotulo: 'E-mail de contato', icone: Mail, valor: ({ email }) => email },
  {
    rotulo: 'Nascimento',
    icone: Cake,
    // What isn't just a day, but an instant, would be another day in the church's time.
    valor: ({ dataNascimento }) => (comoDia(dataNascimento) ? dataPorExtenso(dataNascimento) : ''),
  },
  { rotulo: 'Endereço', icone: MapPin, valor: ({ endereco }) => endereco },
];

type CartaoMeusDadosProps = {
  cadastro: MeuCadastro | undefined;
  carregando: boolean;
  /**
   * Counts only while there is no cadastro: after a failed refresh the data read earlier stays on
   * the card.
   */
  erro: boolean;
  tentarDeNovo: () => void;
  aoEditar: () => void;
};

export function CartaoMeusDados({
  cadastro,
  carregando,
  erro,
  tentarDeNovo,
  aoEditar,
}: CartaoMeusDadosProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto } = useCores();
  return (
    <Cartao>
      <CabecalhoDeCartao
        titulo="Meus dados"
        acao={
          cadastro && (
            <BotaoPequeno
              label="Editar"
              icone={<Pencil size={14} color={texto} />}
              rotuloAcessivel="Editar meus dados"
              onPress={aoEditar}
            />
          )
        }
      />
      {erro && !cadastro ? (
        <Linha
          primeira
          titulo={
            <Text style={estilos.falha}>
              Não foi possível carregar seus dados. Toque para tentar de novo.
            </Text>
          }
          onPress={tentarDeNovo}
        />
      ) : (
        LINHAS.map(({ rotulo, icone: Icone, valor }, lugar) => {
          // Empty both before the data is there and for a field left blank; the row tells the two
          // apart by cadastro.
          const dado = cadastro ? valor(cadastro) : '';
          // Without cadastro the row gets no onPress, so editing can't start from data that hasn't
          // been read.
          return (
            <Linha
              key={rotulo}
              primeira={lugar === 0}
              inicio={
                <View style={estilos.icone}>
                  <Icone size={18} color={estilos.icone.color} />
                </View>
              }
              titulo={<Text style={estilos.rotulo}>{rotulo}</Text>}
              subtitulo={
                cadastro ? (
                  <Text style={dado ? estilos.valor : estilos.adicionar}>
                    {dado || 'Adicionar'}
                  </Text>
                ) : (
                  <View style={carregando && estilos.espera} />
                )
              }
              accessibilityLabel={`${rotulo}: ${dado || 'não informado'}. Editar`}
              onPress={cadastro && aoEditar}
            />
          );
        })
      )}
    </Cartao>
  );
}

/**
 * Built for each colour scheme, from which the component picks by the current one. That is why
 * these styles take the texts by scheme instead of through a hook.
 */
const porTema = porEsquema(({ cores, esquema }) => {
  const escritos = textos[esquema];
  // The colour under icone does nothing for the View itself; the component reads it back to paint
  // the icon. The waiting bar takes 22 points of height, 14 and twice its margin of 4, so that the
  // row already has room for a line of text.
  return StyleSheet.create({
    icone: {
      width: 38,
      height: 38,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.controle,
      backgroundColor: fundoDeMatiz(cores.primaria, 0.12),
      color: textoSobreMatiz(cores.primaria, 0.8, cores),
    },
    rotulo: escritos.ajudaDoCampo,
    valor: escritos.texto,
    adicionar: escritos.botaoTextoRotulo,
    falha: escritos.textoErro,
    espera: {
      width: 148,
      height: 14,
      marginVertical: 4,
      borderRadius: raios.pequeno,
      backgroundColor: cores.superficie2,
    },
  });
});
