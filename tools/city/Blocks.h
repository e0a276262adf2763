#pragma once
#include <string>
#include <vector>

#include "tools/city/Streets.h"

namespace city {

/// A street along a block, from corner to corner with the block on its left.
struct Side {
    Polyline Middle;  // of the street
    float Half = 0;   // from there to the kerb
};
struct Block {
    std::vector<Side> Sides;  // counter-clockwise; the one around the city has a single side, which goes all the way
                              // round
    bool IsOutside = false;   // outside the outermost streets
    BlockUse Use = BlockUse::Houses;
    Polygon Kerb;  // for the outside block: its inner edge, clockwise from above

    /// Its sides, moved this far inwards from the kerb and cut where they meet; sides without enough room are left out.
    std::vector<Polyline> Inside(float depth) const;
    Polygon InsideLine(float depth) const;  // empty: there is no room
};

struct HousePlot {
    Plot Ground;
    std::string Style;
    float Height = 10;
    int Seed = 0;
    int FirstShop = 0;
    bool ShopsRight = false;
    std::string Sign;
};

struct Blocks {
    std::vector<Block> All;
    std::vector<HousePlot> Houses;
    std::vector<Plot> Reserved;  // landmarks

    static Blocks Of(const Description& description, const Streets& streets);
    bool IsBuilt(Vector2 place, float gap) const;
    /// Widens houses that nearly touch the next one, so nobody gets stuck between them.
    void CloseSlots();

private:
    float SlotBeside(const Plot& plot, float side) const;
};

}  // namespace city
