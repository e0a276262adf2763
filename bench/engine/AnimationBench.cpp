/*
 * Times one frame of animation for 100 characters. Setup places a floor and a 10 by 10 crowd; each
 * animator sits on a child object, and its root motion event moves the parent to the animator's
 * root position. A timed round evaluates the animators and reads their bone positions.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/Animator.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Aim: 100 people in 1 ms on one core, including the final position of every bone.
void PosePeople(benchmark::State& state) {
    SceneObject* floor = SceneObject::Create("floor");  // for their feet
    floor->Add<BoxCollider>()->SetSize({100, 1, 100});
    floor->GetTransform().SetPosition({0, -0.5f, 0});
    std::vector<Animator*> people;
    for (int i = 0; i < 100; ++i) {
        SceneObject* body = SceneObject::Create("body");
        // Made inactive, so that the controller name and the position are set before SetActive.
        SceneObject* skin = SceneObject::Create("skin", &body->GetTransform(), false);
        Animator* animator = skin->Add<Animator>();
        animator->ControllerName = "person";
        body->GetTransform().SetPosition({static_cast<float>(i % 10) * 3, 0, static_cast<float>(i / 10) * 3});
        skin->SetActive(true);
        // Values run from 0 to 1.5: person 8 gets 8 % 7 = 1, so 0.25.
        animator->SetFloat(NameHash("InputMagnitude"), 0.25f * static_cast<float>(i % 7));
        animator->OnRootMotion().Add(
            {animator, [animator, body] { body->GetTransform().SetPosition(animator->RootPosition()); }});
        people.push_back(animator);
    }
    // Keeps the first evaluation out of the measurement.
    for (Animator* animator : people) animator->Evaluate(1 / 60.0f);
    for (auto _ : state) {
        for (Animator* animator : people) {
            animator->Evaluate(1 / 60.0f);
            for (int i = 0; i < HumanBoneCount; ++i) {
                benchmark::DoNotOptimize(animator->Bone(static_cast<HumanBone>(i))->Position());
            }
        }
    }
    FrameLoop::Reset();
}
BENCHMARK(PosePeople)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
