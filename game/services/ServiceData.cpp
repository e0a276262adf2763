/*
 * Fills the service links from text and writes them back as text; FirebaseSettings does both on
 * the object itself.
 */
#include "game/services/ServiceData.h"

#include "engine/base/Log.h"
#include "game/services/remote/FirebaseSettings.h"

namespace game {

DESCRIBE(ServiceData, privacyUrl, termsUrl, facebookUrl, instagramUrl, telegramUrl)

void ServiceData::ParseData(std::string_view data) { FirebaseSettings::ParseData(*this, data); }
std::string ServiceData::GetSettings() const {
    std::string settings = FirebaseSettings::GetSettings(*this);
    Log::Warning("ServiceData\n" + settings);
    return settings;
}

}  // namespace game
