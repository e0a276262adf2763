// Steps of play scripts for windows, besides tap and drag.
#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/Query.h"
#include "engine/loop/Task.h"
#include "engine/program/Script.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Localisation.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/UiTree.h"
#include "engine/ui/Windows.h"

namespace engine {
namespace {

Task<> Show(ScriptArguments arguments) {
    SceneObject* canvas = SceneObject::CreateCanvas("Shown");
    Windows::Make(arguments.Text(0), &canvas->GetTransform());
    co_return;
}
Task<> Speak(ScriptArguments arguments) {
    Localisation::SetCurrent(arguments.Text(0));
    co_return;
}
const ScriptStep s_show{"show", "WINDOW", "shows one window on its own", &Show};
const ScriptStep s_speak{"language", "NAME", "switches all texts to this language", &Speak};

std::string Describe(IObjectResolver&, std::string_view path) {
    const UiTransform* node = UiTree::Find(path);
    if (node == nullptr) return "null";
    const Vector2 place(node->Position());
    JsonObject answer;
    answer.Add("active", node->Object().IsActiveInHierarchy()).Add("opacity", UiTree::OpacityOf(*node));
    const Text* label = node->Object().Get<Text>();
    if (label == nullptr) label = node->Object().GetInChildren<Text>(true);
    if (label != nullptr) answer.Add("text", label->Value);
    if (const Image* image = node->Object().Get<Image>()) answer.Add("fill", image->Amount);
    if (const Slider* slider = node->Object().Get<Slider>()) answer.Add("value", slider->Value());
    return answer.Add("position", place).Text();
}
const Query s_ui{"ui", "what a widget shows: active, text, fill, position", &Describe};

/// The rectangle of a text's letters, in pixels.
Rect LettersOf(const Text& text) {
    const UiTransform& place = text.Rect();
    const Rect room = place.LocalRect();
    const float whole = text.PreferredWidth();
    const Vector2 size{text.Wraps ? std::min(whole, room.Size.x) : whole, text.PreferredHeight(room.Size.x)};
    const auto start = [](TextAlign align, float spare) {
        return align == TextAlign::Left ? 0 : align == TextAlign::Centre ? spare / 2 : spare;
    };
    const Vector2 low{room.Min.x + start(text.Align, room.Size.x - size.x),
                      room.Max().y - start(text.Upright, room.Size.y - size.y) - size.y};
    const Vector2 from(place.ToWorld({low, 0})), to(place.ToWorld({low + size, 0}));
    return {from, to - from};
}
/// The area that a text should stay inside: the nearest box behind it, or the sides of the list it scrolls with.
Rect RoomOf(const UiTransform& text) {
    constexpr float Seen = 0.05f, Far = 1e5f;
    for (const UiTransform* above = text.UiParent(); above != nullptr; above = above->UiParent()) {
        const Graphic* box = above->Parts.Graphic;
        const bool isBox = box != nullptr && box->IsDrawn && box->Color.A > Seen;
        const bool isList = above->Parts.Mask != nullptr;
        if (!isBox && !isList && above->UiParent() != nullptr) continue;
        Vector2 corners[4];
        above->Corners(corners);
        if (isList) return {{corners[0].x, -Far}, {corners[2].x - corners[0].x, 2 * Far}};
        return {corners[0], corners[2] - corners[0]};
    }
    return {};
}
std::vector<std::string> DescribeTextOverflow(IObjectResolver&, std::string_view) {
    constexpr float Blank = 2;  // pixels, at the ends of letters
    std::vector<std::string> found;
    for (const Text* text : UiTree::Texts()) {
        const Rect letters = LettersOf(*text), room = RoomOf(text->Rect());
        if (letters.Min.x < room.Min.x - Blank || letters.Max().x > room.Max().x + Blank ||
            letters.Min.y < room.Min.y - Blank || letters.Max().y > room.Max().y + Blank) {
            found.push_back(text->Object().Name() + ": " + text->Value);
        }
    }
    return found;
}
const Query s_textOverflow{"textOverflow", "texts larger than their boxes", &DescribeTextOverflow};

/// For windows created from now on.
Task<> CoverScreen(ScriptArguments arguments) {
    SafeArea::Set(Rect{{arguments.Number(0), arguments.Number(1)}, {arguments.Number(2), arguments.Number(3)}});
    co_return;
}
const ScriptStep s_safeArea{"safeArea", "LEFT BOTTOM WIDTH HEIGHT",
                            "leaves only this part of the screen free of notches, in pixels", &CoverScreen};

}  // namespace
}  // namespace engine
