#include <charconv>
#include <string>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/ui/screens/shop/QuietPlate.h"

namespace game {
namespace {

/// A price in the shop: red if the safe holds less.
class PriceLabel : public Component {
public:
    void Construct(ICashViewDecorator* cash) { _cash = cash; }

protected:
    void OnCreated() override { _usual = Label().Color; }
    void OnUpdate() override {
        if (_cash == nullptr) return;
        const bool isTooDear = Price() > _cash->SafeCash().Value();
        if (isTooDear == std::exchange(_isTooDear, isTooDear)) return;
        if (auto* button = Object().GetInParents<Button>(true)) ShowQuietPlate(*button, Label(), isTooDear);
        Label().SetColor(isTooDear ? TooDear : _usual);
    }

private:
    Text& Label() const { return *Object().Get<Text>(); }
    /// The number after the currency's sign.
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
