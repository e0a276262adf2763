/*
 * Answers questions about crimes from configured tables: how severe one is, how many stars a total
 * is worth and how long stars last. Base severity comes from the first matching entry, with a
 * possible extra for police victims.
 */
#include "game/city/crime/CrimeConfigSet.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/city/crime/ICrime.h"

namespace game {

DESCRIBE(CrimeConfig, CrimeType, Severity)
DESCRIBE(CrimeConfigSet, Items, policeExtraCrime, SeverityToRadius, SeverityDecreaseSpeed, crimeForInstantStar,
         crimeForStars, delayToRemoveStars)

const CrimeConfig& CrimeConfigSet::GetConfig(CrimeType type) const {
    for (const CrimeConfig& config : Items) {
        // True if the entry covers every flag of the crime: an entry for A and B fits A alone, but
        // not A with C. The first fit wins, so the order of Items matters.
        if ((type & ~config.CrimeType) == CrimeType::None) {
            return config;
        }
    }
    throw InvalidOperationError("There is no severity for this kind of crime");
}

float CrimeConfigSet::GetTotalSeverity(ICrime& crime) const {
    float severity = GetConfig(crime.Type()).Severity;
    if (CrimeUtility::IsPoliceVictim(crime)) {
        for (const CrimeConfig& extra : policeExtraCrime) {
            if (extra.CrimeType == crime.Type()) {
                return severity + extra.Severity;
            }
        }
    }
    return severity;
}

float CrimeConfigSet::GetCrimeForStarsAmount(int starsAmount) const {
    // Star 1 is at index 0. Zero, or more stars than there are entries, makes at() throw.
    return static_cast<float>(crimeForStars.at(static_cast<std::size_t>(starsAmount - 1)));
}

int CrimeConfigSet::GetStarsAmount(float crime) const {
    // The index of the first threshold above the total equals the number already reached: with 10,
    // 30 and 60, a total of 30 gives 2 stars, and 60 gives 3.
    auto above = std::find_if(crimeForStars.begin(), crimeForStars.end(),
                              [&](int total) { return static_cast<float>(total) > crime; });
    return static_cast<int>(above - crimeForStars.begin());
}

float CrimeConfigSet::GetResetStarsDelay(int stars) const {
    // Clamps to the table: with two delays, 0 stars use the first and 5 stars use the second.
    int last = std::min(static_cast<int>(delayToRemoveStars.size()), std::max(1, stars));
    return delayToRemoveStars.at(static_cast<std::size_t>(last - 1));
}

bool CrimeConfigSet::IsMinimalCrimeForFirstStar(ICrime& crime) const {
    return CrimeUtility::IsPoliceVictim(crime) ||
           std::find(crimeForInstantStar.begin(), crimeForInstantStar.end(), crime.Type()) != crimeForInstantStar.end();
}

}  // namespace game
