// What navigation still owes. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/navigation/Navigation.h"

namespace engine {

int Navigation::Agent(std::string_view) { Unwritten("Navigation::Agent"); }
std::uint32_t Navigation::Area(std::string_view) { Unwritten("Navigation::Area"); }
bool Navigation::Nearest(Vector3, float, NavigationFilter, Vector3&) { Unwritten("Navigation::Nearest"); }
PathState Navigation::FindPath(Vector3, Vector3, NavigationFilter, std::vector<Vector3>&) { Unwritten("Navigation::FindPath"); }
bool Navigation::IsBlocked(Vector3, Vector3, NavigationFilter) { Unwritten("Navigation::IsBlocked"); }

}  // namespace engine
