// What navigation still owes. Each line goes when its real body comes.
#pragma clang diagnostic ignored "-Wunused-private-field"
#include "engine/navigation/CrowdAvoidance.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationAgent.h"
#include "engine/navigation/NavigationBake.h"
#include "engine/navigation/NavigationObstacle.h"

namespace engine {

int Navigation::Agent(std::string_view) { Unwritten("Navigation::Agent"); }
std::uint32_t Navigation::Area(std::string_view) { Unwritten("Navigation::Area"); }
bool Navigation::Nearest(Vector3, float, NavigationFilter, Vector3&) { Unwritten("Navigation::Nearest"); }
PathState Navigation::FindPath(Vector3, Vector3, NavigationFilter, std::vector<Vector3>&) {
    Unwritten("Navigation::FindPath");
}
bool Navigation::IsBlocked(Vector3, Vector3, NavigationFilter) { Unwritten("Navigation::IsBlocked"); }
void Navigation::Load(std::span<const std::byte>) { Unwritten("Navigation::Load"); }
void Navigation::Clear() { Unwritten("Navigation::Clear"); }
DESCRIBE(NavigationSurface)
NavigationSource CollectNavigation(std::uint32_t) { Unwritten("CollectNavigation"); }
std::vector<std::byte> BakeNavigation(const NavigationSource&) { Unwritten("BakeNavigation"); }
DESCRIBE(NavigationObstacle)
void NavigationObstacle::OnEnabled() {}
void NavigationObstacle::OnUpdate() {}
void NavigationObstacle::OnDisabled() {}
DESCRIBE(NavigationAgent)
void NavigationAgent::Warp(Vector3) { Unwritten("NavigationAgent::Warp"); }
void NavigationAgent::SetDestination(Vector3) { Unwritten("NavigationAgent::SetDestination"); }
bool NavigationAgent::IsComputing() const { Unwritten("NavigationAgent::IsComputing"); }
void CrowdAvoidance::SetDefaults(const Defaults&) { Unwritten("CrowdAvoidance::SetDefaults"); }
int CrowdAvoidance::AddAgent(Vector2) { Unwritten("CrowdAvoidance::AddAgent"); }
Vector2 CrowdAvoidance::Position(int) { Unwritten("CrowdAvoidance::Position"); }
void CrowdAvoidance::SetPosition(int, Vector2) { Unwritten("CrowdAvoidance::SetPosition"); }
Vector2 CrowdAvoidance::Velocity(int) { Unwritten("CrowdAvoidance::Velocity"); }
void CrowdAvoidance::SetVelocity(int, Vector2) { Unwritten("CrowdAvoidance::SetVelocity"); }
void CrowdAvoidance::SetPreferredVelocity(int, Vector2) { Unwritten("CrowdAvoidance::SetPreferredVelocity"); }
void CrowdAvoidance::Step(float) { Unwritten("CrowdAvoidance::Step"); }
bool CrowdAvoidance::IsActive() { Unwritten("CrowdAvoidance::IsActive"); }
void CrowdAvoidance::SetActive(bool) { Unwritten("CrowdAvoidance::SetActive"); }
bool CrowdAvoidance::IsCleared() { Unwritten("CrowdAvoidance::IsCleared"); }
void CrowdAvoidance::Clear() { Unwritten("CrowdAvoidance::Clear"); }

}  // namespace engine
