#pragma once

namespace game {

class HouseShapes;
struct HousePlan;
struct ShopStyles;

/// Adds the ground floor of a side without shops: windows and doors, and between them what makes a wall worth a look.
/// Sides are numbered as in HouseShapes. All lots are drawn from the house's seed.
void AddQuietSide(HouseShapes& house, const HousePlan& plan, const ShopStyles& shops, int side);
/// The way in for the people who live above the shops, in place of one of these.
void AddEntrance(HouseShapes& house, const HousePlan& plan, int side, float at);

}  // namespace game
