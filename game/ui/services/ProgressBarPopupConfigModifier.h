#pragma once
#include <optional>

#include "game/ui/services/ProgressBarPopupConfiguration.h"

namespace game {
using namespace engine;

/// Lets one objective override the look of its kind of activity. Calls can be chained.
class ProgressBarPopupConfigModifier {
public:
    explicit ProgressBarPopupConfigModifier(LocalizationId headerText) : _headerText(headerText) {}
    ProgressBarPopupConfigModifier& SetHeaderText(LocalizationId headerText) { return Set(_headerText, headerText); }
    ProgressBarPopupConfigModifier& SetIcon(Sprite icon) { return Set(_icon, icon); }
    ProgressBarPopupConfigModifier& SetColor(engine::Color color) { return Set(_color, color); }
    ProgressBarPopupConfigModifier& SetBarColor1(engine::Color color) { return Set(_barColor1, color); }
    ProgressBarPopupConfigModifier& SetBarColor2(engine::Color color) { return Set(_barColor2, color); }

    ProgressBarPopupConfig Merge(const ProgressBarPopupConfig& config) const {
        return {.icon = _icon.IsMissing() ? config.icon : _icon,
                .color = _color.value_or(config.color),
                .barColor1 = _barColor1.value_or(config.barColor1),
                .barColor2 = _barColor2.value_or(config.barColor2),
                .headerText = _headerText.IsMissing() ? config.headerText : _headerText};
    }

private:
    template <class Field, class Value> ProgressBarPopupConfigModifier& Set(Field& field, const Value& value) {
        field = value;
        return *this;
    }

    LocalizationId _headerText;  // missing: not changed
    Sprite _icon;                // missing: not changed
    std::optional<engine::Color> _color, _barColor1, _barColor2;
};

}  // namespace game
