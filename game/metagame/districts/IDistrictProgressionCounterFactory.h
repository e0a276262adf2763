#pragma once
#include <memory>

namespace game {

class IProgressionCounter;
struct DistrictId;
struct ProgressionCounterState;

class IDistrictProgressionCounterFactory {
public:
    virtual ~IDistrictProgressionCounterFactory() = default;
    /// The district's counter of the state's id, going on from that state; an error when the district has no such one.
    virtual std::shared_ptr<IProgressionCounter> Create(std::shared_ptr<ProgressionCounterState> state,
                                                        DistrictId districtId) = 0;
};

}  // namespace game
