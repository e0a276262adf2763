#include "game/ui/map/MapConfiguration.h"

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"

namespace game {
namespace {

template <class Type, class Look>
const Look& LookOf(Type type, const std::vector<Look>& looks, OrderedMap<Type, const Look*>& known) {
    if (known.IsEmpty()) {
        OrderedMap<Type, const Look*> fresh;
        for (const Look& look : looks) {
            if (fresh.Contains(look.Type)) throw ArgumentError("The map has two looks of " + NameOf(look.Type));
            fresh[look.Type] = &look;
        }
        known = std::move(fresh);
    }
    const Look* const* found = known.Find(type);
    if (found == nullptr) throw KeyNotFoundError("The map has no look of " + NameOf(type));
    return **found;
}

}  // namespace

BINDING(MapConfiguration) { builder.Bind<IMapConfiguration, MapConfiguration>(); }

const MapConfig& MapConfiguration::Config() const {
    if (_mapConfig == nullptr) _mapConfig = _configProviderService->Get<MapConfig>();
    if (_mapConfig == nullptr) throw InvalidOperationError("The configuration has no MapConfig");
    return *_mapConfig;
}
const MapIconConfig& MapConfiguration::GetIconConfig(MapIconType type) const {
    return LookOf(type, Config().Icons, _icons);
}
const MapAreaConfig& MapConfiguration::GetAreaConfig(MapAreaType type) const {
    return LookOf(type, Config().AreaConfigSet, _areaConfigSet);
}

}  // namespace game
