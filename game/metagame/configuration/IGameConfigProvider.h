#pragma once

namespace game {

struct GameConfig;

class IGameConfigProvider {
public:
    virtual ~IGameConfigProvider() = default;
    virtual GameConfig* Get() = 0;  // ask each time: it is replaced once, by the one with values from afar
};

}  // namespace game
