import { useContext, useState } from 'react';
import { cadastroKeys } from '@/features/home/perfil/meu-cadastro';
import { OnboardingForm } from '@/features/home/perfil/OnboardingForm';
import { ProfileScreen } from '@/features/home/perfil/ProfileScreen';
import { RequiredDataForm } from '@/features/home/perfil/RequiredDataForm';
import { MemberResourcesContext } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';

/** The tab "Perfil": the profile, or one of the forms that the church asks the member to fill in. */
export function Profile() {
  const { session, onboarding, requiredData } = useSession();
  const resources = useContext(MemberResourcesContext);
  const [formulario, setFormulario] = useState<'onboarding' | 'requiredData'>();
  if (session.kind !== 'approved') return null;
  const fechar = () => setFormulario(undefined);
  /** The forms write into the record that the profile shows next. */
  const relerCadastro = () => {
    if (!resources) return;
    const { cache, scope } = resources;
    cache.invalidateQueries({ queryKey: cadastroKeys.mine(scope) });
  };
  // What the church no longer asks for gives way to the profile by itself.
  if (formulario === 'onboarding' && onboarding) {
    const { key, save, ...handle } = onboarding;
    return (
      <OnboardingForm
        key={key}
        {...handle}
        save={(respostas) => save(respostas).finally(relerCadastro)}
        onClose={fechar}
      />
    );
  }
  if (formulario === 'requiredData' && requiredData) {
    const { key, save, ...handle } = requiredData;
    return (
      <RequiredDataForm
        key={key}
        {...handle}
        save={(dados) => save(dados).finally(relerCadastro)}
        onClose={fechar}
      />
    );
  }
  return <ProfileScreen profile={session.profile} aoResponder={setFormulario} />;
}
