#pragma once
#include "engine/base/Color.h"

namespace game {
using namespace engine;

class IGameRenderService {
public:
    virtual ~IGameRenderService() = default;
    virtual bool IsCameraRendersGame() const = 0;
    virtual void SetBackgroundColor(Color color) = 0;
    virtual void ResetBackgroundColor() = 0;
};

}  // namespace game
