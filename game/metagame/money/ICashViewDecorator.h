#pragma once
#include "engine/base/ReactiveProperty.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IContent;

/// Cash as shown, which may lag behind the real amount.
class ICashViewDecorator : public Extends<INeedInitialize, IDisposable> {
public:
    virtual IReadOnlyReactiveProperty<int>& Cash() = 0;
    virtual IReadOnlyReactiveProperty<int>& SafeCash() = 0;
    virtual void AddCash(int amount) = 0;
    virtual void AddSafeCash(int amount) = 0;
    virtual void AddResource(const IContent& resourceContent) = 0;
    virtual void Reset() = 0;  // shows the real amounts
    virtual Task<> PlayCashAnimationAsync(int cashAmount, float duration, CancellationToken token) = 0;  // s
};

}  // namespace game
