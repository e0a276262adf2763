// Figures on the screen for testers. The debug panel chooses which are shown.
#include "engine/base/Format.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Component.h"
#include "engine/ui/Text.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/common/time/IDayNightCycle.h"
#include "game/metagame/services/IAdCheats.h"
#include "game/metagame/services/IAdsService.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/world/sky/DayNightCycleUtility.h"

namespace game {
namespace {

/// One line with the time until the next ad may come, the player's crimes and the time of day.
class UnitInfoDrawer : public Component {
public:
    void Construct(ICrimeStarsCheatOptions* crimeStarsCheatOptions, ICrimeStarsSystem* crimeStarsSystem,
                   IDayNightCycleCheatOptions* dayNightCycleCheatOptions, IDayNightCycle* dayNightCycle,
                   IAdsService* adsService, IAdCheats* adCheatOptions) {
        _crimeStarsCheatOptions = crimeStarsCheatOptions;
        _crimeStarsSystem = crimeStarsSystem;
        _dayNightCycleCheatOptions = dayNightCycleCheatOptions;
        _dayNightCycle = dayNightCycle;
        _adsService = adsService;
        _adCheatOptions = adCheatOptions;
    }

protected:
    void OnUpdate() override {
        if (_adsService == nullptr || label == nullptr) return;
        std::string info;
        if (_adCheatOptions->ShowThrottle()) {
            const float delay = _adsService->ReadyToShowAdsTime() - Clock::RealTime();
            info += Format(" ADS_DELAY={0,-3}", Format("{0:F1}", delay));
        }
        if (_crimeStarsCheatOptions->ShowTotalCrime()) {
            info += Format(" CRIME={0,-3}", _crimeStarsSystem->TotalCrimeAmount().Value());
        }
        if (_dayNightCycleCheatOptions->ShowTime()) {
            info += Format(" TIME={0,-5}", DayNightCycleUtility::ToString(_dayNightCycle->NormalizedTime().Value()));
        }
        if (info.empty() && _isLabelEmpty) return;
        label->SetText("<mspace=0.6em>" + info);
        _isLabelEmpty = info.empty();
    }

private:
    Text* label = nullptr;
    ICrimeStarsCheatOptions* _crimeStarsCheatOptions = nullptr;
    ICrimeStarsSystem* _crimeStarsSystem = nullptr;
    IDayNightCycleCheatOptions* _dayNightCycleCheatOptions = nullptr;
    IDayNightCycle* _dayNightCycle = nullptr;
    IAdsService* _adsService = nullptr;
    IAdCheats* _adCheatOptions = nullptr;
    bool _isLabelEmpty = false;
    DESCRIBED(UnitInfoDrawer)
};

/// Shows developers the time of day.
class DebugGameTimeDrawer : public Component {
public:
    void Construct(IDayNightCycle* dayNightCycle) { _dayNightCycle = dayNightCycle; }

protected:
    void OnEnabled() override {
        if (_dayNightCycle == nullptr) return;
        _disposable = _dayNightCycle->NormalizedTime().Subscribe(
            {this, [this](const float& time) { timeLabel->SetText(DayNightCycleUtility::ToString(time)); }});
    }
    void OnDisabled() override { _disposable.End(); }

private:
    Text* timeLabel = nullptr;
    IDayNightCycle* _dayNightCycle = nullptr;
    Subscription _disposable;
    DESCRIBED(DebugGameTimeDrawer)
};

DESCRIBE(UnitInfoDrawer, label)
DESCRIBE(DebugGameTimeDrawer, timeLabel)

}  // namespace
}  // namespace game
