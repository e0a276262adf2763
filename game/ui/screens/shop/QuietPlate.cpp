/*
 * Swaps a button's own image for its quietPlate child and back, recolouring its texts to match; a
 * button without that child is left untouched.
 */
#include "game/ui/screens/shop/QuietPlate.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Windows.h"

namespace game {

void ShowQuietPlate(Button& button, Text& price, bool isQuiet) {
    Transform* plate = button.GetTransform().Find("quietPlate");
    if (plate == nullptr) return;
    plate->Object().SetActive(isQuiet);
    button.Object().Get<Image>()->IsDrawn = !isQuiet;
    for (Text* text : button.Object().GetAllInChildren<Text>(true)) {
        text->SetColor(Windows::ColorOf(isQuiet ? "muted" : "ink"));
    }
    // Comes after the loop, which would otherwise paint the price muted if it is among the
    // button's children.
    if (isQuiet) price.SetColor(TooDear);
    price.Sprites.front() = Sprite(isQuiet ? "CashSign" : "CashInk");
}

}  // namespace game
