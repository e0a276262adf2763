// Windows in play scripts, beside tap and drag.
#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/Query.h"
#include "engine/loop/Task.h"
#include "engine/program/Script.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Localisation.h"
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
const ScriptStep s_show{"show", "WINDOW", "shows one window alone", &Show};
const ScriptStep s_speak{"language", "NAME", "changes the language of all texts", &Speak};

std::string Describe(IObjectResolver&, std::string_view path) {
    const UiTransform* node = UiTree::Find(path);
    if (node == nullptr) return "null";
    Vector3 place = node->Position();
    std::string text = "{\"active\":" + std::string(node->Object().IsActiveInHierarchy() ? "true" : "false") +
                       ",\"opacity\":" + JsonNumber(UiTree::OpacityOf(*node));
    const Text* label = node->Object().Get<Text>();
    if (label == nullptr) label = node->Object().GetInChildren<Text>(true);
    if (label != nullptr) text += ",\"text\":" + JsonText(label->Value);
    if (const Image* image = node->Object().Get<Image>()) text += ",\"fill\":" + JsonNumber(image->Amount);
    if (const Slider* slider = node->Object().Get<Slider>()) text += ",\"value\":" + JsonNumber(slider->Value());
    return text + ",\"position\":[" + JsonNumber(place.x) + "," + JsonNumber(place.y) + "]}";
}
const Query s_ui{"ui", "what a widget shows: active, text, fill, position", &Describe};

/// For windows that are made from now on.
Task<> CoverScreen(ScriptArguments arguments) {
    SafeArea::Set(Rect{{arguments.Number(0), arguments.Number(1)}, {arguments.Number(2), arguments.Number(3)}});
    co_return;
}
const ScriptStep s_safeArea{"safeArea", "LEFT BOTTOM WIDTH HEIGHT",
                            "a notch covers the rest of the screen from now on, in pixels", &CoverScreen};

}  // namespace
}  // namespace engine
