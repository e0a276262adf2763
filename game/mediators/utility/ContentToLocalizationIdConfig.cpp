/*
 * Lists the fields of both configuration structs, matching the DESCRIBED declarations in their
 * header.
 */
#include "game/mediators/utility/ContentToLocalizationIdConfig.h"

#include "game/metagame/core/IResource.h"

namespace game {

DESCRIBE(ResourceLocalization, resource, name)
DESCRIBE(ContentToLocalizationIdConfig, ResourceLocalizationSet, WeaponLocalizationSet)

}  // namespace game
