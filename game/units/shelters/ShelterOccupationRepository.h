#pragma once
#include <optional>

#include "game/units/shelters/IShelter.h"

namespace game {

class ShelterOccupationRepository final : public IShelterOccupationRepository {
public:
    bool TryOccupy(int memoryHashCode) override {
        if (!CanVisit(memoryHashCode)) return false;
        _currentVisitor = memoryHashCode;
        return true;
    }
    void Release(int memoryHashCode) override {
        if (_currentVisitor == memoryHashCode) Reset();
    }
    bool CanVisit(int memoryHashCode) const override { return !_currentVisitor || _currentVisitor == memoryHashCode; }
    void Reset() override { _currentVisitor.reset(); }

private:
    std::optional<int> _currentVisitor;
};

}  // namespace game
