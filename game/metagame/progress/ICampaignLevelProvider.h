/*
 * Gives read access to campaign progress as plain numbers, with no way to change it.
 */
#pragma once

namespace game {

class ICampaignLevelProvider {
public:
    virtual ~ICampaignLevelProvider() = default;
    virtual int CurrentLevel() const = 0;
    virtual int LevelsCompleted() const = 0;
    virtual int CurrentCampaignPlusSideLevel() const = 0;
};

}  // namespace game
