#pragma once
#include <memory>
#include <optional>

#include "engine/base/Type.h"
#include "engine/tween/Tween.h"
#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

/// How something thrown moves, and then lies there.
class IThrowableBehaviour {
public:
    virtual ~IThrowableBehaviour() = default;
    virtual void Throw(Transform& target) = 0;
    virtual void Resume() = 0;
    virtual void Pause() = 0;
    virtual void Stop() = 0;
};

/// Something that keeps moving while it lies there.
class ITweenable {
public:
    virtual ~ITweenable() = default;
    virtual Transform& Root() = 0;
    virtual std::optional<Tween> GetTween() = 0;  // none: it lies still
};

/// A pooled thing that is thrown from somewhere.
class Throwable : public AbstractPoolableElement {
public:
    void Throw(Transform* source);
    void PauseThrow();
    void ResumeThrow();
    virtual void OnThrow(Transform* /*source*/) {}
    virtual void Release();  // back to its pool

private:
    std::shared_ptr<IThrowableBehaviour> throwableBehaviour;  // none: it just lies there

    DESCRIBED(Throwable)
};

}  // namespace game
