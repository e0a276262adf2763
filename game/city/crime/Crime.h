/*
 * Declares a pooled crime and the two ways to give its place: a fixed point or a unit that is
 * followed. The crime asks its position object each time, so distances are measured from where a
 * moving source is now. Its configuration supplies the starting severity, the speed of decay and
 * the metres per unit of severity.
 */
#pragma once
#include <memory>

#include "engine/base/Ref.h"
#include "game/city/crime/ICrime.h"

namespace game {

class ICrimeConfigurations;

class StaticCrimePosition final : public ICrimePosition {
public:
    explicit StaticCrimePosition(Vector3 position) : _position(position) {}
    Vector3 Position() const override { return _position; }

private:
    Vector3 _position;
};
/// The place of a crime that moves with a unit.
class UnitCrimePosition final : public ICrimePosition {
public:
    explicit UnitCrimePosition(IUnit* unit) : _unit(unit) {}
    Vector3 Position() const override;

private:
    // Becomes empty when the unit disappears; Position() then answers with the origin instead of
    // touching the unit.
    Ref<IUnit> _unit;
};

/// A crime. People within its radius notice it; its severity, and with it the radius, decreases over time.
class Crime final : public ICrime {
public:
    /// From the pool of its type.
    static Crime* Spawn(CrimeType crimeType, ICrimeConfigurations* configurations);

    bool IsActive() const override { return _totalSeverity > 0; }
    IUnit* Criminal() const override { return _criminal.Get(); }
    CrimeType Type() const override { return _type; }
    // Needs a position, so it may be called only after Setup and before Return, which clears it.
    Vector3 SourcePosition() const override { return _position->Position(); }
    float Time() const override { return _time; }
    float RadiusOfInfluenceArea() const override;
    int CrimeTargetHash() const override { return _crimeTargetHash; }
    float TotalSeverity() const override { return _totalSeverity; }
    CrimeMetadata& Metadata() override { return _metadata; }
    void Setup(IUnit* criminal, std::shared_ptr<ICrimePosition> crimePosition, int targetHash) override;
    void DecreaseSeverity(float tickDuration) override;
    float GetSeverity(Vector3 position) const override;
    bool Similar(const ICrime& newCrime) const override;
    void Return() override;

private:
    // Private, so that crimes are made only by Spawn and fit the pool of their type.
    explicit Crime(CrimeType type) : _type(type) {}

    CrimeType _type;
    ICrimeConfigurations* _configurations = nullptr;
    Ref<IUnit> _criminal;
    std::shared_ptr<ICrimePosition> _position;
    int _crimeTargetHash = 0;
    float _totalSeverity = 0;
    float _time = 0;
    CrimeMetadata _metadata;
};

}  // namespace game
