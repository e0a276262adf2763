#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/city/crowd/ICityCrowdService.h"

namespace game {

class SphereCrowdStopArea final : public ICityCrowdStopArea {
public:
    SphereCrowdStopArea(std::string tag, Vector3 center, float radius)
        : _tag(std::move(tag)), _center(center), _radius(radius) {}
    const std::string& Tag() const override { return _tag; }
    bool Contains(Vector3 position) const override;

private:
    std::string _tag;
    Vector3 _center;
    float _radius;  // m
};

class CityCrowdStopAreaStorage final : public Implements<ICityCrowdStopAreaStorage> {
public:
    Event<ICityCrowdStopArea*>& OnAddStopArea() override { return _onAddStopArea; }
    bool Contains(Vector3 point) const override;
    void AddStopArea(std::shared_ptr<ICityCrowdStopArea> area) override;
    void Clear(ICityCrowdStopArea& area) override;
    void RemoveStopArea(ICityCrowdStopArea* area) override;
    void RemoveStopArea(const std::string& tag) override;

private:
    std::vector<std::shared_ptr<ICityCrowdStopArea>> _stopAreas;
    Event<ICityCrowdStopArea*> _onAddStopArea;
};

}  // namespace game
