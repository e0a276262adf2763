#pragma once

namespace game {

struct GameConfig;

class IGameConfigProvider {
public:
    virtual ~IGameConfigProvider() = default;
    virtual GameConfig* Get() = 0;  // ask each time: remote values replace it once
};

}  // namespace game
