#include "game/DefaultUtils/ServiceData.h"

namespace game {

DESCRIBE(ServiceData, privacyUrl, termsUrl, facebookUrl, instagramUrl, telegramUrl)

}  // namespace game
