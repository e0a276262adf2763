/*
 * Each option a CheatPage builds passes through Add to the debug panel under the page's name and
 * order. Two start-up services listen to the panel's visibility: one fills it with all
 * ICheatOptions on the first change and then stops listening, the other reports every change to
 * analytics.
 */
#include <algorithm>
#include <vector>

#include "engine/container/Implements.h"
#include "game/cheats/ICheatOptions.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitializeManager.h"
#include "game/common/statistics/Analytics.h"

namespace game {

CheatPage::CheatPage(CheatCategory category, Lifetime* owner) : _order(static_cast<int>(category)), _owner(owner) {
    // The found entry is used unchecked, so a category must be listed in DESCRIBE_ENUM.
    // CheatCategory::Cash, for instance, gives order 5 and the name "Cash".
    _name = std::ranges::find(EnumValuesOf(category), _order, &EnumValue::Value)->Name;
}
CheatPage& CheatPage::Add(std::string name, decltype(DebugOption::What) what,
                          Delegate<std::vector<std::string>()> choices) {
    DebugPanel::Add(_name, _order, {std::move(name), std::move(what), std::move(choices)});
    return *this;
}

namespace {

/// Adds the game's options to the debug panel only when it is first shown.
class LazyCheatOptionsLoader final : public Implements<INeedInitialize> {
public:
    explicit LazyCheatOptionsLoader(std::vector<ICheatOptions*> options) : _options(std::move(options)) {}
    void Initialize() override {
        _firstShow = DebugPanel::OnVisibilityChanged().Subscribe({this, &LazyCheatOptionsLoader::OnVisibilityChanged});
    }

private:
    void OnVisibilityChanged(bool) {
        // Ended before the loop, so a later change can't add the options a second time.
        _firstShow.End();
        for (ICheatOptions* options : _options) options->AddToPanel();
    }
    std::vector<ICheatOptions*> _options;
    Subscription _firstShow;
};

class DebugPanelVisibilityMonitor final : public Implements<INeedInitialize> {
public:
    void Initialize() override {
        DebugPanel::OnVisibilityChanged().Add(
            {this, [](bool isVisible) { Analytics::DebugPanelVisibilityChanged(isVisible); }});
    }
};

}  // namespace

BINDING(LazyCheatOptionsLoader) { builder.BindInterfacesTo<LazyCheatOptionsLoader>(); }
BINDING(DebugPanelVisibilityMonitor) { builder.BindInterfacesTo<DebugPanelVisibilityMonitor>(); }

}  // namespace game
