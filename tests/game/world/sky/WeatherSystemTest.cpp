#include <gtest/gtest.h>

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Lifetime.h"
#include "engine/base/Log.h"
#include "engine/container/ContainerBuilder.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/world/sky/IWeatherSystem.h"

namespace game {
namespace {

struct Rain final : Lifetime, IWeather {
    explicit Rain(bool isBroken) : IsBroken(isBroken) {}
    WeatherType Type() const override { return WeatherType::TornadoStorm; }
    Task<WeatherResponse> PlayAsync(CancellationToken token) override {
        co_await NextUpdate{token};
        if (IsBroken) throw InvalidOperationError("No clouds");
        co_await Seconds{1, token};
        co_return WeatherResponse{};
    }
    bool IsBroken;
};
struct Seasons final : Lifetime, IWeatherResolver {
    Task<bool> WaitForSystemActivationAsync(CancellationToken) override { co_return true; }
    Task<std::shared_ptr<IWeather>> GetNextWeatherAsync() override {
        co_await Seconds{1};
        if (++Asked == 1) throw InvalidOperationError("No season");
        co_return MakeShared<Rain>(Asked == 2);
    }
    void HandleResponse(WeatherResponse) override { ++Played; }
    int Asked = 0, Played = 0;
};

TEST(WeatherSystemTest, AFailureIsLoggedAndTheNextWeatherComes) {
    Seasons seasons;
    ContainerBuilder container;
    LifetimeScopeBuilder builder(container);
    builder.Bind<IWeatherResolver>(&seasons);
    Binding::Install("WeatherSystem", builder);
    const auto scope = container.Build();
    auto& now = scope->Resolve<IWeatherSystem>()->CurrentWeather();
    const auto step = [](float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 10); ++i) FrameLoop::Step(0.1f);
    };
    step(2.8f);
    const std::vector<std::string> errors = Log::Errors();
    for (const char* text : {"No season", "No clouds"}) {
        EXPECT_TRUE(std::ranges::any_of(errors, [=](const std::string& each) {
            return each.find(text) != std::string::npos;
        })) << text;
    }
    EXPECT_EQ(now.Value(), WeatherType::None);
    step(1);
    EXPECT_EQ(now.Value(), WeatherType::TornadoStorm);
    step(1);
    EXPECT_EQ(seasons.Played, 1);
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
