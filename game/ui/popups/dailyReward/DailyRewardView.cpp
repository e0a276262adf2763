/*
 * Draws the daily reward popup with its items, and the main screen's buttons for that reward and
 * for the current offer. On Refresh the popup returns its old item views to the component factory,
 * builds new ones from the model's list and restarts its clock. The popup and the reward button
 * each run a loop that asks the model to update the time, prints it and waits a real second. Such
 * a loop ends once its view is inactive in the hierarchy, and then needs another Refresh or
 * StartTimer to run again.
 */
#include <algorithm>
#include <cmath>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Format.h"
#include "engine/loop/Waits.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/popups/dailyReward/DailyRewardViewModel.h"
#include "game/ui/widgets/UpdatableText.h"

namespace game {
namespace {

/// In hours, even for several days. Rounded, as a tick that is a little late would otherwise skip a second.
std::string Countdown(const TimeSpan& left) {
    // 90061 s gives 25:01:01, and 3599.98 s gives 01:00:00. Time that has already run out is held
    // at 00:00:00 instead of turning negative.
    const std::int64_t seconds = std::max(0ll, std::llround(left.TotalSeconds()));
    return Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// One reward in the popup's list. The content is drawn by a nested view with its own model, which
// is bound and unbound together with this one; an item that is not ready is dimmed, not hidden.
class DailyRewardItemView : public ComponentViewBase<DailyRewardItemViewModel> {
protected:
    void Bindings(Binder& bind, DailyRewardItemViewModel& model) override {
        bind(model.IsReady, {this, [this](bool isReady) { ViewGroup()->Alpha = isReady ? 1 : claimedRewardAlpha; }});
    }
    void OnBind() override { contentItemView->Bind(ViewModel()->ContentItemViewModel); }
    void OnUnbind() override { contentItemView->Unbind(); }

private:
    ContentItemView* contentItemView = nullptr;
    float claimedRewardAlpha = 0.4f;
    DESCRIBED(DailyRewardItemView)
};
DESCRIBE(DailyRewardItemView, contentItemView, claimedRewardAlpha)
const ViewRegistration<DailyRewardItemView> s_item{"DailyRewardItemView"};

// The popup itself. It owns the item views it has built until the next Refresh hands them back.
class DailyRewardView : public PopupViewBase<DailyRewardViewModel> {
protected:
    void Bindings(Binder& bind, DailyRewardViewModel& model) override {
        // The two objects share one flag, so either the collect button or the timer is shown,
        // never both.
        bind(model.IsReady, {this, [this](bool isReady) {
                                 collectButton->Object().SetActive(isReady);
                                 timerButton->Object().SetActive(!isReady);
                             }});
        bind(model.Refresh, {this, &DailyRewardView::Refresh});
        bind(closeButton, model.Back);
        bind(collectButton, model.Collect);
    }

private:
    void Refresh() {
        // The exchange leaves the member empty before the loop below fills it, while the old list
        // lives on until this loop is done.
        for (IView* reward : std::exchange(_rewards, {})) ComponentFactory->Return(reward);
        for (const auto& reward : ViewModel()->RewardViewModels) {
            _rewards.push_back(ComponentFactory->Build(reward, rewardsRoot, true));
            // Sets the scale outright, so that an item's size does not depend on what the factory
            // or the new parent left it with.
            _rewards.back()->ViewObject().GetTransform().SetLocalScale(Vector3{1});
        }
        // The previous loop has to end first: two at once would both execute UpdateTimer and write
        // to the same label.
        _countdown.Stop();
        _countdown = StartRoutine(CountDown(this));
    }
    // The command comes before the read, so a value that its handler sets is printed in the same
    // pass. The check at the top of each pass ends the loop within about a second of the popup
    // being hidden.
    static Routine CountDown(Ref<DailyRewardView> view) {
        while (view->Object().IsActiveInHierarchy()) {
            view->ViewModel()->UpdateTimer.Execute();
            UpdatableText{view->timer}.Update(Countdown(view->ViewModel()->RefreshTimer.Value()));
            co_await RealSeconds{1};
        }
    }

    Transform* rewardsRoot = nullptr;
    Text* timer = nullptr;
    Button* closeButton = nullptr;
    Button* collectButton = nullptr;
    Transform* timerButton = nullptr;
    std::vector<IView*> _rewards;
    Routine _countdown;
    DESCRIBED(DailyRewardView)
};
DESCRIBE(DailyRewardView, rewardsRoot, timer, closeButton, collectButton, timerButton)
const ViewRegistration<DailyRewardView> s_view{"DailyRewardView"};

/// A main screen's button for the current offer, with the time left.
class MainScreenOfferView : public ComponentViewBase<MainScreenOfferViewModel> {
protected:
    void Bindings(Binder& bind, MainScreenOfferViewModel& model) override {
        bind(model.IsActive, {this, [this](bool isActive) { Object().SetActive(isActive); }});
        // The time arrives here as finished text, so this button needs no loop of its own.
        bind(model.TimeLeft, timer);
        bind(openOfferButton, model.ClickToOffer);
    }

private:
    Text* timer = nullptr;
    Button* openOfferButton = nullptr;
    DESCRIBED(MainScreenOfferView)
};
DESCRIBE(MainScreenOfferView, timer, openOfferButton)
const ViewRegistration<MainScreenOfferView> s_offer{"MainScreenOfferView"};

// The main screen's button for the daily reward. While there is nothing to collect it is dimmed
// and shows the time left in place of the collect sign.
class MainScreenDailyRewardView : public ComponentViewBase<MainScreenDailyRewardViewModel> {
protected:
    void Bindings(Binder& bind, MainScreenDailyRewardViewModel& model) override {
        bind(model.IsActive, {this, [this](bool isActive) { Object().SetActive(isActive); }});
        bind(model.IsReady, {this, [this](bool isReady) {
                                 ViewGroup()->Alpha = isReady ? 1 : 0.4f;
                                 collectRoot->Object().SetActive(isReady);
                                 timerRoot->Object().SetActive(!isReady);
                             }});
        // The loop checks first whether the button is active in the hierarchy, so IsActive has to
        // be true by the time it starts, or it ends without printing anything. A repeated
        // StartTimer replaces the running loop.
        bind(model.StartTimer, {this, [this] {
                                    _countdown.Stop();
                                    _countdown = StartRoutine(CountDown(this));
                                }});
        bind(button, model.Click);
    }

private:
    static Routine CountDown(Ref<MainScreenDailyRewardView> view) {
        while (view->Object().IsActiveInHierarchy()) {
            view->ViewModel()->UpdateTimer.Execute();
            UpdatableText{view->timer}.Update(Countdown(view->ViewModel()->TimeLeft.Value()));
            co_await RealSeconds{1};
        }
    }

    Text* timer = nullptr;
    Button* button = nullptr;
    Transform* collectRoot = nullptr;
    Transform* timerRoot = nullptr;
    Routine _countdown;
    DESCRIBED(MainScreenDailyRewardView)
};
DESCRIBE(MainScreenDailyRewardView, timer, button, collectRoot, timerRoot)
const ViewRegistration<MainScreenDailyRewardView> s_button{"MainScreenDailyRewardView"};

}  // namespace
}  // namespace game
