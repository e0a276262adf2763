#include "game/units/npc/ClosedGround.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace game {
namespace {

std::vector<const ClosedGround*> s_all;

}  // namespace

ClosedGround::ClosedGround(Contains contains) : _contains(std::move(contains)) { s_all.push_back(this); }
ClosedGround::~ClosedGround() { std::erase(s_all, this); }
bool ClosedGround::IsAt(Vector3 place) {
    return std::ranges::any_of(s_all, [place](const ClosedGround* ground) { return ground->_contains(place); });
}

}  // namespace game
