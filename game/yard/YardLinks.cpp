// A line between two things in the yard, and things that are switched on only for a while.
#include "game/yard/YardNode.h"

#include "engine/base/Errors.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/units/body/VisualLinkService.h"
#include "game/units/skills/SkillCameraController.h"

namespace game {
namespace {

class YardLink : public Component {
public:
    // The pointer is both the handle for Despawn and the record of whether the line is there.
    bool IsDrawn() const { return _link != nullptr; }
    void Tie() {
        // Does nothing without a link service or when the line is already drawn, so tying twice
        // does not leave a second line that nobody could remove.
        if (auto* links = Scene::FindFirst<VisualLinkService>(); links != nullptr && !IsDrawn()) {
            _link = links->Spawn(From, To, Config);
        }
    }
    void Untie() {
        if (auto* links = Scene::FindFirst<VisualLinkService>(); links != nullptr && IsDrawn()) links->Despawn(_link);
        // Cleared even if the service is gone, so that a later Tie can draw the line anew.
        _link = nullptr;
    }

protected:
    void OnStart() override { Tie(); }

private:
    Transform* From = nullptr;
    Transform* To = nullptr;
    VisualLinkConfig Config;
    std::shared_ptr<VisualLinkData> _link;

    DESCRIBED(YardLink)
};
DESCRIBE(YardLink, From, To, Config)

YardLink& Link() {
    auto* link = Scene::FindFirst<YardLink>();
    if (link == nullptr) throw InvalidOperationError("This is not the yard");
    return *link;
}
Task<> SwitchLink(ScriptArguments arguments) {
    // Any word other than "on" unties.
    if (arguments.Text(0) == "on") {
        Link().Tie();
    } else {
        Link().Untie();
    }
    co_return;
}
Task<> SwitchCamera(ScriptArguments arguments) {
    // Searches with true, unlike the other searches here, because the object may be switched off
    // at that moment and has to be found to be switched on again.
    auto* quiet = Scene::FindFirst<SkillCameraController>(true);
    if (quiet == nullptr) throw InvalidOperationError("This is not the yard");
    quiet->Object().SetActive(arguments.Text(0) == "on");
    co_return;
}

Task<> Switch(ScriptArguments arguments) {
    YardNode(arguments.Text(0)).Object().SetActive(arguments.Text(1) == "on");
    co_return;
}

const ScriptStep s_switch{"yardSwitch", "NODE on|off", "switches a thing in the yard on or off", &Switch};
const ScriptStep s_camera{"yardCamera", "on|off", "a skill takes over the camera, or gives it back", &SwitchCamera};
const ScriptStep s_link{"yardLink", "on|off", "ties the yard's line to its two ends, or unties it", &SwitchLink};

}  // namespace

// Takes a root's name, or that name and a path below it. For "Yard/Lamp/Bulb" the root is "Yard",
// and substr(5) leaves "Lamp/Bulb" to look for under it.
Transform& YardNode(std::string_view path) {
    for (SceneObject* root : Scene::Active().Roots()) {
        if (path == root->Name()) return root->GetTransform();
        // The slash keeps a root called "Yard" from claiming "YardLamp/Bulb".
        if (!path.starts_with(root->Name() + "/")) continue;
        // If this root lacks the node, the loop goes on, since another root may have the same
        // name.
        if (Transform* node = root->GetTransform().Find(path.substr(root->Name().size() + 1))) return *node;
    }
    throw InvalidOperationError("There is no " + std::string(path));
}

}  // namespace game
