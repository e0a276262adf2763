#include "game/activities/objectives/MissionObjectives.h"

#include "engine/base/Format.h"

namespace game {

StaticMessageObjective::StaticMessageObjective(LocalizationId messageId, SubTaskList subTasks)
    : MessageId(messageId), SubTasks(std::move(subTasks)) {
    for (const std::shared_ptr<ISubtaskMessageObjective>& subTask : SubTasks) {
        subTask->OnUpdated().Add({this, &StaticMessageObjective::HandleUpdate});
    }
}

std::string CounterObjective::CounterText() const { return ToText(_counter); }

}  // namespace game
