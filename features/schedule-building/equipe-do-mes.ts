import { type Dto, textoCru } from '@/core/api/dto';

/** A member of a ministry's team, as the leaders' months list them. */
export type PessoaDaEquipeDoMes = { pessoaId: string; nome: string; foto?: string };

export const pessoaDaEquipe = (dto: Dto): PessoaDaEquipeDoMes => ({
  pessoaId: textoCru(dto.pessoa_id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  foto: textoCru(dto.foto),
});
