#pragma once
#include <gtest/gtest.h>

#include "engine/base/Ref.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/scene/IDetailLimiter.h"
#include "game/metagame/configuration/IQualitySettingsConfiguration.h"
#include "game/metagame/services/IPerformanceService.h"

namespace game {

struct PlainFactory : IGameObjectFactory {
    SceneObject* Instantiate(const SceneObject& prefab, Vector3 position, Quaternion rotation, Transform* parent,
                             bool injectDependencies) override {
        // Goes through the other overload, so that each copy is counted once. The pose is set
        // afterwards, when the copy already has its parent.
        SceneObject* copy = Instantiate(prefab, parent, injectDependencies);
        copy->GetTransform().SetPose(position, rotation);
        return copy;
    }
    SceneObject* Instantiate(const SceneObject& prefab, Transform* parent, bool) override {
        ++Made;
        return SceneObject::Clone(prefab, parent);
    }
    void Destroy(SceneObject* gameObject, float delay) override { gameObject->Destroy(delay); }
    // Counts copies made, not copies alive: Destroy doesn't lower it.
    int Made = 0;
};

// Plays both the service and its configuration, so the two can't disagree about the settings.
// Index 0 is both the current and the highest, and attempts to go up or down report false.
struct OneLevel : IPerformanceService, IQualitySettingsConfiguration {
    void Initialize() override {}
    Event<const PerformanceSettingsData&>& OnSettingsUpdated() override { return Updated; }
    int CurrentQualityIndex() const override { return 0; }
    QualityLevel CurrentQualityLevel() const override { return QualityLevel::High; }
    const PerformanceSettingsData& CurrentPerformanceSettings() const override { return Settings; }
    void SetIsBattleStarted(bool) override {}
    void SetQualityLevel(QualityLevel) override {}
    bool TryDowngrade() override { return false; }
    bool TryUpgrade() override { return false; }

    int MaxQualityIndex() const override { return 0; }
    QualityLevel MinimalQualityLevel() const override { return QualityLevel::High; }
    QualityLevel QualityLevelWithoutGraphicsCard() const override { return QualityLevel::High; }
    QualityLevel CalculateQualityLevel(int) const override { return QualityLevel::High; }
    QualityLevel CalculateQualityLevel(float) const override { return QualityLevel::High; }
    PerformanceSettingsData GetPerformanceSettings(QualityLevel, const ParametersQuality&) override { return Settings; }
    QualityLevel GetQuality(int) const override { return QualityLevel::High; }
    std::pair<QualityLevel, ParametersQuality> ConvertToQuality(int) const override { return {}; }
    int ConvertToQualityIndex(QualityLevel) const override { return 0; }

    PerformanceSettingsData Settings{{"Standard"}};
    // Nothing here raises it; a test that needs a settings change must do so itself.
    Event<const PerformanceSettingsData&> Updated;
};

struct FullDetail : IDetailLimiter {
    void LimitShaders(SceneObject&) override {}
    void LimitLods(SceneObject&) override {}
};

struct PoolTest : testing::Test {
    // The body of a destructor runs before the members are destroyed, so the loop is reset while
    // Factory, Quality and Detail still exist.
    ~PoolTest() override { FrameLoop::Reset(); }
    // Four frames at the default length make one second.
    static void Frames(int count, float seconds = 0.25f) {
        for (int i = 0; i < count; ++i) FrameLoop::Step(seconds);
    }
    // Returns the component of an object that is switched off, so the template itself stays
    // inactive in the scene. Its name must be movable text, as it is handed on to the object.
    template <class T> static const T* Template(std::string name) {
        SceneObject* object = SceneObject::Create(std::move(name));
        object->Add<T>();
        object->SetActive(false);
        return object->Get<T>();
    }
    PlainFactory Factory;
    OneLevel Quality;
    FullDetail Detail;
};

}  // namespace game
