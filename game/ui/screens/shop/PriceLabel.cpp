#include <charconv>
#include <string>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Windows.h"
#include "game/metagame/money/ICashViewDecorator.h"

namespace game {
namespace {

/// A price in the shop: red while there is less in the safe. A golden button that has a quietPlate shows
/// that instead then.
class PriceLabel : public Component {
public:
    void Construct(ICashViewDecorator* cash) { _cash = cash; }

protected:
    void OnCreated() override { _usual = Label().Color; }
    void OnUpdate() override {
        if (_cash == nullptr) return;
        const bool isTooDear = Price() > _cash->SafeCash().Value();
        if (isTooDear == std::exchange(_isTooDear, isTooDear)) return;
        ShowPlate();
        Label().SetColor(isTooDear ? TooDear : _usual);
    }

private:
    static constexpr Color TooDear{0.94f, 0.31f, 0.24f, 1};

    void ShowPlate() {
        const Button* button = Object().GetInParents<Button>(true);
        Transform* quiet = button == nullptr ? nullptr : button->GetTransform().Find("quietPlate");
        if (quiet == nullptr) return;
        quiet->Object().SetActive(_isTooDear);
        button->Object().Get<Image>()->IsDrawn = !_isTooDear;
        for (Text* text : button->Object().GetAllInChildren<Text>(true)) {
            text->SetColor(Windows::ColorOf(_isTooDear ? "muted" : "ink"));
        }
        Label().Sprites.front() = Sprite(_isTooDear ? "CashSign" : "CashInk");
    }
    Text& Label() const { return *Object().Get<Text>(); }
    /// Behind the sign of what is paid in.
    int Price() const {
        const std::string& text = Label().Value;
        int price = 0;
        std::from_chars(text.data() + text.rfind('>') + 1, text.data() + text.size(), price);
        return price;
    }

    ICashViewDecorator* _cash = nullptr;
    Color _usual;
    bool _isTooDear = false;
    DESCRIBED(PriceLabel)
};
DESCRIBE(PriceLabel)

}  // namespace
}  // namespace game
