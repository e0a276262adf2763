/*
 * Reads and writes one flag: whether the player is in the safe house.
 */
#pragma once

namespace game {

class ISafeHouseProgressService {
public:
    virtual ~ISafeHouseProgressService() = default;
    virtual bool GetIsInSafeHouse() = 0;
    virtual void SetIsInSafeHouse(bool value) = 0;
};

}  // namespace game
