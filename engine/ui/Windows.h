#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Event.h"

namespace engine {

class SceneObject;
class Transform;

// Windows are written in a short notation, in content/ui/NAME.json. A node is ["kind name", {fields}, children…]:
//   ["popup MissionPassedView",
//     ["card", {"at": "top", "y": -110},
//       ["heading missionNameLabel"],
//       ["button closeButton", {"term": "Common/Continue"}]]]
// The kinds are defined in content/ui/theme.json. Each is a node itself, with "$name" for values given by its user, and
// "$children" where the user's children go. The basic kinds are: box, text, icon, row, column, grid, button, toggle,
// slider, scroll, segments (a ring), video, camera (the off-screen camera's picture). If a node's name is also that of
// a component class, it gets that component, and "also": "CLASS" adds another; "view": {…} sets its fields, and fields
// that refer to nodes find them by name.
struct Windows {
    /// Rebuilt each time.
    static SceneObject* Make(std::string_view name, Transform* parent, bool active = true);
    static SceneObject* Read(std::string_view text, const std::string& file, Transform* parent, bool active = true);
    static bool Exists(std::string_view name);
    static std::vector<std::string> Names();
    static Color ColorOf(std::string_view name);  // from the theme, or "#rrggbb"
    static void ReloadTheme();                    // while it is being edited
    static void CheckTheme();                     // throws if it is damaged

    /// Rebuilds the open windows from their files, which are found by the names of their outermost nodes; F5 does so in
    /// a development build. One with a mistake stays as it is, and the log says why.
    static void Reload();
    /// The old window and its replacement, which isn't active yet.
    static Event<SceneObject&, SceneObject&>& OnReplaced();
};

}  // namespace engine
