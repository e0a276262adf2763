#pragma once
#include <memory>

namespace game {

class IProgressionCounter;
struct DistrictId;
struct ProgressionCounterState;

class IDistrictProgressionCounterFactory {
public:
    virtual ~IDistrictProgressionCounterFactory() = default;
    /// The district's counter with the state's id, continuing from that state; an error if the district has none.
    virtual std::shared_ptr<IProgressionCounter> Create(std::shared_ptr<ProgressionCounterState> state,
                                                        DistrictId districtId) = 0;
};

}  // namespace game
