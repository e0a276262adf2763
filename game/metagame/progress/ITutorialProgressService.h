/*
 * Records which tutorial sequences are completed and which events have happened. Sequences are
 * known by name, events by id.
 */
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct TutorialEventId;

class ITutorialProgressService {
public:
    virtual ~ITutorialProgressService() = default;
    // Returns a reference, so copy the list to keep it unchanged.
    virtual const std::vector<std::string>& GetCompletedSequences() = 0;
    virtual void CompleteSequence(std::string_view name) = 0;
    virtual bool HasEvent(TutorialEventId id) = 0;
    virtual void AddEvent(TutorialEventId id) = 0;  // fires UpdateTutorialSignal, even if already known
};

}  // namespace game
