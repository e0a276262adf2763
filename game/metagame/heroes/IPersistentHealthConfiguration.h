#pragma once

namespace game {

/// Whether heroes keep their wounds when the player switches between them.
class IPersistentHealthConfiguration {
public:
    virtual ~IPersistentHealthConfiguration() = default;
    virtual bool Enabled() const = 0;
    virtual int HealthRestorePercent() const = 0;
};

}  // namespace game
