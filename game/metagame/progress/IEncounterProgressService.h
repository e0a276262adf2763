/*
 * Separates reading encounter progress from changing it. The provider returns its snapshot by
 * value, while the service takes the steps: an encounter is activated first and completed later,
 * with its reward.
 */
#pragma once
#include <memory>
#include <vector>

namespace game {

class EncounterProgress;
class IContent;

class IEncounterProgressProvider {
public:
    virtual ~IEncounterProgressProvider() = default;
    virtual EncounterProgress Get() = 0;
    virtual int GetCompletedEncounterAmount() = 0;
};
class IEncounterProgressService {
public:
    virtual ~IEncounterProgressService() = default;
    virtual int CurrentEncounterActivationId() = 0;  // the number of encounters so far
    virtual void ActivateEncounter() = 0;
    virtual void CompleteEncounter(const std::vector<std::shared_ptr<IContent>>& reward) = 0;  // grants the reward
};

}  // namespace game
