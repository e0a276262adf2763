/*
 * Separates reading the progress of free play events from changing it. Unlike the completion of an
 * encounter, CompleteFreePlayEvent takes no reward, so it only concerns the progress.
 */
#pragma once

namespace game {

class FreePlayEventsProgress;

class IFreePlayEventsProgressProvider {
public:
    virtual ~IFreePlayEventsProgressProvider() = default;
    virtual FreePlayEventsProgress Get() = 0;
    virtual int GetCompletedFreePlayEventsAmount() = 0;
};
class IFreePlayEventsProgressService {
public:
    virtual ~IFreePlayEventsProgressService() = default;
    virtual int CurrentFreePlayEventActivationId() = 0;  // the number of events so far
    virtual void ActivateFreePlayEvent() = 0;
    virtual void CompleteFreePlayEvent() = 0;
};

}  // namespace game
