#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Event.h"

namespace engine {

class SceneObject;
class Transform;

// Windows are written in a short form, in content/ui/NAME.json. A node is ["kind name", {fields}, children…]:
//   ["popup MissionPassedView",
//     ["card", {"at": "top", "y": -110},
//       ["heading missionNameLabel"],
//       ["button closeButton", {"term": "Common/Continue"}]]]
// The kinds stand in content/ui/theme.json, each a node itself, with "$name" for what the user of the kind gives, and
// "$children" where his children go. At the bottom of all are: box, text, icon, row, column, grid, button, toggle,
// slider, scroll, segments (a ring), video, camera (what the camera off the screen sees). A name that is also that of a
// component class adds that component, and "also": "CLASS" another one; "view": {…} sets its fields, and those that
// lead to nodes find them by their names.
struct Windows {
    /// Built anew each time.
    static SceneObject* Make(std::string_view name, Transform* parent, bool active = true);
    static SceneObject* Read(std::string_view text, const std::string& file, Transform* parent, bool active = true);
    static bool Exists(std::string_view name);
    static std::vector<std::string> Names();
    static Color ColorOf(std::string_view name);  // of the theme, or "#rrggbb"
    static void ReloadTheme();                    // while somebody works on it
    static void CheckTheme();                     // an error when it is damaged

    /// Makes the shown windows anew from their files, which are known by their outermost nodes' names; F5 does so in a
    /// development build. One with a mistake stays as it is, and the log tells it.
    static void Reload();
    /// The window and the one that takes its place, which is not active yet.
    static Event<SceneObject&, SceneObject&>& OnReplaced();
};

}  // namespace engine
