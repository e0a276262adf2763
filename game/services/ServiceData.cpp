#include "game/services/ServiceData.h"

namespace game {

DESCRIBE(ServiceData, privacyUrl, termsUrl, facebookUrl, instagramUrl, telegramUrl)

}  // namespace game
