#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// A ring of equal parts with gaps between them: rounds in a gun, charges of a skill. It empties from the end.
class SegmentedBar : public Graphic {
public:
    float SegmentCount = 8;
    float RemovedSegments = 0;  // may be fractional
    float Width = 8;            // of the ring, canvas units
    float Gap = 5;              // between its parts, canvas units
    float From = 0, To = 1;     // where the ring begins and ends, in turns from the top

    void Draw(UiBatch& batch) const override;

    DESCRIBED(SegmentedBar)
};

}  // namespace engine
