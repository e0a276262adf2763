/*
 * Names the fields that tie resources and weapons to their localization for DESCRIBE.
 */
#include "game/UI/ViewMediators/Utility/ContentToLocalizationIdConfig.h"

#include "game/Velmora/Common/Metagame/Core/IResource.h"

namespace game {

DESCRIBE(ResourceLocalization, resource, name)
DESCRIBE(ContentToLocalizationIdConfig, ResourceLocalizationSet, WeaponLocalizationSet)

}  // namespace game
