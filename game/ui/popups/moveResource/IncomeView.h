#pragma once
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Text;
}  // namespace engine

namespace game {
using namespace engine;

/// Counts up new income, shows it for a while, then lets it be collected. Income that arrives meanwhile joins the
/// count.
class IncomeView : public Component {
public:
    Event<>& PlayCollectEffect() { return _playCollectEffect; }
    /// `onComplete` is called when nothing is left to collect, `moveResource` for each amount collected; both may be
    /// empty.
    void PlayCashAnimation(int cash, Delegate<void()> onComplete, Delegate<void(int)> moveResource);
    void SetIsVisible(bool isVisible);  // when hidden during a count, everything counts as collected

private:
    Routine PlayIncome(int cash);
    Routine Count();
    Routine ShowText();
    ClipPlayer& Clips() const;
    void Play(const std::string& clip);
    void Complete(int amount);

    Text* _text = nullptr;
    std::string _showCashView = "Appear";
    std::string _hideCashView = "Disappear";
    float _delayBeforeCollection = 2.5f;  // s
    int _cashAmount = 0;                  // of the current count
    int _totalCashAmount = 0;             // announced but not yet collected
    Delegate<void()> _onComplete;
    Delegate<void(int)> _moveResource;
    bool _isVisible = true;
    bool _canChangeMoney = true;  // false while it disappears: new income has to wait
    bool _isCounting = false;
    bool _tryAddCash = false;  // the count doesn't include the latest income yet
    Routine _last;
    Event<> _playCollectEffect;
    DESCRIBED(IncomeView)
};

}  // namespace game
