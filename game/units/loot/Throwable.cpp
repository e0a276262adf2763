#include "game/units/loot/Throwable.h"

namespace game {

DESCRIBE_DERIVED(Throwable, AbstractPoolableElement, throwableBehaviour)

void Throwable::Throw(Transform* source) {
    GetTransform().SetPosition(source->Position());
    if (throwableBehaviour) throwableBehaviour->Throw(GetTransform());
    OnThrow(source);
}
void Throwable::PauseThrow() {
    if (throwableBehaviour) throwableBehaviour->Pause();
}
void Throwable::ResumeThrow() {
    if (throwableBehaviour) throwableBehaviour->Resume();
}
void Throwable::Release() {
    if (throwableBehaviour) throwableBehaviour->Stop();
    ReturnElement();
}

}  // namespace game
