#include "game/activities/cutscenes/ClearedRoad.h"

#include "engine/container/ObjectResolver.h"
#include "game/city/traffic/ICarTrafficService.h"

namespace game {

DESCRIBE(ClearedRoad, _centre, _radius)

void ClearedRoad::Prepare(IObjectResolver& container) { _traffic = container.Resolve<ICarTrafficService>(); }
void ClearedRoad::Rebind(TimelinePlayer& /*director*/) { _traffic->AddStopArea(_centre, _radius); }
void ClearedRoad::Complete() { _traffic->RemoveStopArea(_centre, _radius); }

}  // namespace game
