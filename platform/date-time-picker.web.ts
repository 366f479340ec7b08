import type { EscolhaDeDataOuHora } from '@/platform/date-time-picker';

/** The browser's date and time fields count in UTC: the local reading, dressed as such. */
const comoUtc = (d: Date) =>
  new Date(Date.UTC(d.getFullYear(), d.getMonth(), d.getDate(), d.getHours(), d.getMinutes()));

const dia = (d?: Date) => (d ? comoUtc(d).toISOString().slice(0, 10) : '');

function botao(texto: string, type: 'button' | 'submit') {
  const elemento = document.createElement('button');
  elemento.type = type;
  elemento.textContent = texto;
  elemento.style.cssText =
    'font:inherit;font-weight:600;min-height:44px;padding:0 16px;border:0;border-radius:10px;cursor:pointer;background:none;color:LinkText';
  return elemento;
}

/** Stands in for the phone's dialog: the browser's own field, "Cancelar" and "OK". */
export function escolherDataOuHora({
  modo,
  valor,
  minimo,
  maximo,
  testID,
}: EscolhaDeDataOuHora): Promise<Date | null> {
  const janela = document.createElement('dialog');
  janela.ariaLabel = modo === 'data' ? 'Escolher data' : 'Escolher hora';
  janela.style.cssText =
    'font:16px system-ui;border:0;border-radius:18px;padding:24px 20px 12px;background:Canvas;color:CanvasText';
  if (testID) janela.dataset.testid = testID;

  const campo = document.createElement('input');
  campo.type = modo === 'data' ? 'date' : 'time';
  campo.ariaLabel = modo === 'data' ? 'Data' : 'Hora';
  campo.required = true;
  campo.valueAsDate = comoUtc(valor);
  if (modo === 'data') {
    campo.min = dia(minimo);
    campo.max = dia(maximo);
  }
  campo.style.cssText =
    'font:inherit;font-size:18px;box-sizing:border-box;width:100%;min-width:240px;min-height:48px;padding:0 12px';

  const cancelar = botao('Cancelar', 'button');
  const botoes = document.createElement('div');
  botoes.style.cssText = 'display:flex;justify-content:flex-end;gap:4px;margin-top:16px';
  botoes.append(cancelar, botao('OK', 'submit'));

  const formulario = document.createElement('form');
  formulario.append(campo, botoes);
  janela.append(formulario);
  // Inside an open sheet, so that the sheet's hold on the focus lets the dialog have it.
  (document.activeElement?.closest('[aria-modal="true"]') ?? document.body).append(janela);
  janela.showModal();

  return new Promise((responder) => {
    janela.addEventListener('close', () => {
      janela.remove();
      responder(null);
    });
    cancelar.addEventListener('click', () => janela.close());
    // Escape closes the dialog on its way up, or the sheet below would take it for its own.
    janela.addEventListener('keydown', (evento) => {
      if (evento.key === 'Escape') evento.preventDefault();
    });
    janela.addEventListener('keyup', (evento) => {
      evento.stopPropagation();
      if (evento.key === 'Escape') janela.close();
    });
    formulario.addEventListener('submit', (evento) => {
      evento.preventDefault();
      const lido = campo.valueAsDate;
      if (lido) {
        const escolhida = new Date(valor);
        if (modo === 'data') {
          escolhida.setFullYear(lido.getUTCFullYear(), lido.getUTCMonth(), lido.getUTCDate());
        } else {
          escolhida.setHours(lido.getUTCHours(), lido.getUTCMinutes(), 0, 0);
        }
        responder(escolhida);
      }
      janela.close();
    });
  });
}
