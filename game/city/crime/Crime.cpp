/*
 * Implements a crime whose severity fades, and reuses the objects through a pool for each type.
 * Spawn takes one out, Setup gives it a criminal, a place and its starting severity,
 * DecreaseSeverity wears it down, and Return clears it and puts it back.
 */
#include "game/city/crime/Crime.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <map>
#include <vector>

#include "engine/loop/Clock.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"

namespace game {
namespace {

std::map<CrimeType, std::vector<std::unique_ptr<Crime>>>& Pool() {
    static std::map<CrimeType, std::vector<std::unique_ptr<Crime>>> pool;
    return pool;
}

}  // namespace

Vector3 UnitCrimePosition::Position() const { return _unit == nullptr ? Vector3{0} : _unit->Body()->Position(); }

Crime* Crime::Spawn(CrimeType crimeType, ICrimeConfigurations* configurations) {
    auto& pooled = Pool()[crimeType];
    if (pooled.empty()) pooled.push_back(std::unique_ptr<Crime>(new Crime(crimeType)));
    // Ownership leaves the pool here and comes back only through Return.
    Crime* crime = pooled.back().release();
    pooled.pop_back();
    crime->_configurations = configurations;
    return crime;
}

void Crime::Return() {
    _totalSeverity = 0;
    _metadata = {};
    _position = nullptr;
    _criminal = nullptr;
    Pool()[_type].emplace_back(this);
}

// Severity may sink below zero with the last tick; the clamp keeps the radius from becoming
// negative.
float Crime::RadiusOfInfluenceArea() const { return _configurations->CrimeToRadius() * std::max(_totalSeverity, 0.0f); }

void Crime::Setup(IUnit* criminal, std::shared_ptr<ICrimePosition> crimePosition, int targetHash) {
    _criminal = criminal;
    _position = std::move(crimePosition);
    _crimeTargetHash = targetHash;
    _time = Clock::Time();
    _totalSeverity = _configurations->GetTotalSeverity(*this);
}

void Crime::DecreaseSeverity(float tickDuration) {
    _totalSeverity -= _configurations->CrimeSeverityDecreaseSpeed() * tickDuration;
}

float Crime::GetSeverity(Vector3 position) const {
    const float distance = glm::distance(SourcePosition(), position);
    if (_totalSeverity <= 0 || distance > RadiusOfInfluenceArea()) return 0;
    // Falls in a straight line to zero at the edge. With severity 4 and 10 m per unit, the radius
    // is 40 m: at 10 m the result is 3, at 40 m it is 0.
    return _totalSeverity - distance / _configurations->CrimeToRadius();
}

bool Crime::Similar(const ICrime& newCrime) const {
    return _crimeTargetHash == newCrime.CrimeTargetHash() && _type == newCrime.Type() &&
           _criminal == newCrime.Criminal();
}

}  // namespace game
