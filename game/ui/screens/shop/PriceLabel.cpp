#include <charconv>
#include <string>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"
#include "game/metagame/money/ICashViewDecorator.h"

namespace game {
namespace {

/// A price in the shop: red while there is less in the safe.
class PriceLabel : public Component {
public:
    void Construct(ICashViewDecorator* cash) { _cash = cash; }

protected:
    void OnCreated() override { _usual = Label().Color; }
    void OnUpdate() override {
        if (_cash == nullptr) return;
        const bool isTooDear = Price() > _cash->SafeCash().Value();
        if (isTooDear != std::exchange(_isTooDear, isTooDear)) Label().SetColor(isTooDear ? tooDear : _usual);
    }

private:
    Text& Label() const { return *Object().Get<Text>(); }
    /// Behind the sign of what is paid in.
    int Price() const {
        const std::string& text = Label().Value;
        int price = 0;
        std::from_chars(text.data() + text.rfind('>') + 1, text.data() + text.size(), price);
        return price;
    }

    ICashViewDecorator* _cash = nullptr;
    Color tooDear{0.94f, 0.31f, 0.24f, 1};
    Color _usual;
    bool _isTooDear = false;
    DESCRIBED(PriceLabel)
};
DESCRIBE(PriceLabel, tooDear)

}  // namespace
}  // namespace game
