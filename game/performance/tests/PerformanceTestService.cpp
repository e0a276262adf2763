#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/ui/DebugPanel.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/Binding.h"
#include "game/common/settings/IPlayerUnitCheats.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/performance/IPerformanceTrackingMonitor.h"
#include "game/performance/tests/IPerformanceTestService.h"
#include "game/performance/tests/PerformanceTestTemplateStorage.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// Everything that a step may need.
struct TestServices {
    IPlayerProvider* PlayerProvider;
    IPlayerTransformFollower* PlayerTransformFollower;
    IPlayerUnitCheats* PlayerUnitCheats;
};

class PerformanceTestScenario final : public Implements<IPerformanceTestScenario> {
public:
    PerformanceTestScenario(const PerformanceTestTemplate* test, TestServices services)
        : _steps(test->steps), _services(services) {
        for (const auto& step : _steps) {
            if (!IsKnown(step.get())) throw ArgumentOutOfRangeError("stepConfig");
        }
    }
    Task<> PlayAsync(CancellationToken token) override {
        for (std::size_t i = 0; i < _steps.size() && !token.IsCancelled(); ++i) {
            const AbstractPerformanceStepConfig* step = _steps[i].get();
            if (const auto* delay = dynamic_cast<const DelayPerformanceStepConfig*>(step)) {
                co_await Seconds{delay->delay, token};
            } else if (const auto* move = dynamic_cast<const MoveToPositionPerformanceTestStepConfig*>(step)) {
                if (move->teleport) {
                    co_await UnitUtils::TeleportToAsync(Player(), move->position, Quaternion{1, 0, 0, 0});
                } else {
                    co_await Walk(move->position, move->speed, token);
                }
            } else if (const auto* turn = dynamic_cast<const RotateAroundPerformanceTestStepConfig*>(step)) {
                co_await Turn(turn->rotationsAmount, token);
            } else if (const auto* mode = dynamic_cast<const SetGodModePerformanceTestStepConfig*>(step)) {
                _services.PlayerUnitCheats->SetIsGodModeActive(mode->state);
            }
        }
    }

private:
    static constexpr float RotationDuration = 3;  // s

    static bool IsKnown(const AbstractPerformanceStepConfig* step) {
        return dynamic_cast<const DelayPerformanceStepConfig*>(step) != nullptr ||
               dynamic_cast<const MoveToPositionPerformanceTestStepConfig*>(step) != nullptr ||
               dynamic_cast<const RotateAroundPerformanceTestStepConfig*>(step) != nullptr ||
               dynamic_cast<const SetGodModePerformanceTestStepConfig*>(step) != nullptr;
    }
    IUnit* Player() const { return _services.PlayerProvider->Player(); }

    Task<> Walk(Vector3 target, float speed, CancellationToken token) {
        while (SquaredLength(target - Player()->Body()->Position()) > 1) {
            IUnitBody& body = *Player()->Body();
            const Vector3 way = Normalized(target - body.Position());
            body.Move(way * (speed * Clock::Delta()));
            const Vector3 ahead = Normalized(Vector3{way.x, 0, way.z});
            _services.PlayerTransformFollower->SetCameraForward(SquaredLength(ahead) > 0 ? ahead : body.Forward());
            if (const bool isCancelled = co_await Quiet(NextFrame{token})) co_return;
        }
    }
    Task<> Turn(int times, CancellationToken token) {
        for (int i = 0; i < times; ++i) {
            const Vector3 start = Player()->Body()->Forward();
            for (float elapsed = 0; elapsed < RotationDuration; elapsed += Clock::Delta()) {
                const float degrees = 360 * std::clamp(elapsed / RotationDuration, 0.0f, 1.0f);
                _services.PlayerTransformFollower->SetCameraForward(AngleAxis(degrees, {0, 1, 0}) * start);
                if (const bool isCancelled = co_await Quiet(NextFrame{token})) co_return;
            }
        }
    }

    std::vector<std::shared_ptr<AbstractPerformanceStepConfig>> _steps;
    TestServices _services;
};

class PerformanceTestFactory final : public Implements<IPerformanceTestFactory> {
public:
    PerformanceTestFactory(IPlayerProvider* playerProvider, IPlayerTransformFollower* playerTransformFollower,
                           IPlayerUnitCheats* playerUnitCheats)
        : _services{playerProvider, playerTransformFollower, playerUnitCheats} {}
    std::shared_ptr<IPerformanceTestScenario> Build(const PerformanceTestTemplate& testTemplate) override {
        return MakeShared<PerformanceTestScenario>(&testTemplate, _services);
    }

private:
    TestServices _services;
};

class PerformanceTestService final : public Implements<IPerformanceTestService> {
public:
    PerformanceTestService(IPerformanceTestFactory* factory, IPerformanceTestTemplateStorage* templates,
                           IPerformanceTrackingMonitor* performanceTrackingMonitor,
                           IPerformanceService* performanceService)
        : _factory(factory),
          _templates(templates),
          _performanceTrackingMonitor(performanceTrackingMonitor),
          _performanceService(performanceService) {}

    Task<PerformanceResult> PlayAsync(PerformanceTestTemplateId templateId, CancellationToken token) override {
        return PlayAsync(_templates->GetTemplate(templateId), token);
    }
    Task<PerformanceResult> PlayAsync(const PerformanceTestTemplate& testTemplate, CancellationToken token) override {
        return Play(&testTemplate, token);
    }

private:
    Task<PerformanceResult> Play(const PerformanceTestTemplate* test, CancellationToken token) {
        const std::shared_ptr<IPerformanceTestScenario> scenario = _factory->Build(*test);
        DebugPanel::Hide();
        co_await Seconds{0.2f, token};
        _performanceTrackingMonitor->StartTracking(test->testName, 30, 26);
        std::exception_ptr error;
        try {
            co_await scenario->PlayAsync(token);
        } catch (...) {
            error = std::current_exception();
        }
        const PerformanceTrackingData data = _performanceTrackingMonitor->StopTracking(test->testName);
        DebugPanel::Show();
        if (error) std::rethrow_exception(error);
        PerformanceResult result;
        result.TestName = test->testName;
        result.AverageFPS = static_cast<float>(data.AverageFps);
        result.MinFPS = data.MinFps;
        result.MaxFPS = data.MaxFps;
        result.Sfr = std::nearbyint(data.SlowFrameRatio * 100);
        result.ExtraInfo["QualityLevel"] = std::string(NameOf(_performanceService->CurrentQualityLevel()));
        co_return result;
    }

    IPerformanceTestFactory* _factory;
    IPerformanceTestTemplateStorage* _templates;
    IPerformanceTrackingMonitor* _performanceTrackingMonitor;
    IPerformanceService* _performanceService;
};

}  // namespace

std::string PerformanceResult::ToString() const {
    std::string text = "<b>Performance Test: " + TestName + "</b>\n";
    constexpr float BestRate = 60;
    const struct {
        const char* Name;
        float Value, Badness;
    } figures[] = {{"AverageFPS", AverageFPS, 1 - AverageFPS / BestRate},
                   {"MinFPS", MinFPS, 1 - MinFPS / BestRate},
                   {"MaxFPS", MaxFPS, 1 - MaxFPS / BestRate},
                   {"Sfr", Sfr, Sfr / 100}};
    for (const auto& figure : figures) {
        const float red = std::clamp(figure.Badness, 0.0f, 1.0f);
        char line[96];
        std::snprintf(line, sizeof(line), "<b>%s</b>: <color=#%02X%02X00>%g</color>\n", figure.Name,
                      static_cast<unsigned>(red * 255), static_cast<unsigned>((1 - red) * 255),
                      static_cast<double>(figure.Value));
        text += line;
    }
    for (const auto& [name, value] : ExtraInfo.Items()) {
        const auto* told = std::get_if<std::string>(&value.Value);
        text += "<b>" + name + "</b>: " + (told == nullptr ? "" : *told) + "\n";
    }
    return text;
}

BINDING(PerformanceTestFactory) { builder.BindInterfacesTo<PerformanceTestFactory>(); }
BINDING(PerformanceTestService) { builder.BindInterfacesTo<PerformanceTestService>(); }

}  // namespace game
