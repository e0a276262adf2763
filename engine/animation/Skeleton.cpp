#include "engine/animation/Skeleton.h"

#include <glm/geometric.hpp>
#include <map>
#include <memory>

#include "engine/animation/StatementReader.h"
#include "engine/base/Errors.h"

namespace engine {

namespace {

std::unique_ptr<Skeleton> Read(std::string_view name) {
    std::string file = std::string(name) + ".skeleton", text = ReadAnimationFile(file);
    auto skeleton = std::make_unique<Skeleton>();
    skeleton->Name = name;
    std::uint32_t found = 0;
    for (const Statement& line : ReadStatements(text, file)) {
        const std::string& word = line.Words[0];
        if (word == "ankle") {
            skeleton->AnkleHeight = line.Number(1, "the height");
        } else if (word == "ball") {
            skeleton->BallAhead = line.Number(1, "the distance");
        } else if (word == "heel") {
            skeleton->HeelBehind = line.Number(1, "the distance");
        } else if (auto bone = FindHumanBone(word)) {
            auto index = static_cast<std::size_t>(*bone);
            skeleton->Offsets[index] = {line.Number(1, "x"), line.Number(2, "y"), line.Number(3, "z")};
            found |= 1u << index;
        } else {
            line.Fail("there is no bone " + word);
        }
    }
    for (int i = 0; i < HumanBoneCount; ++i) {
        if ((found >> i & 1) == 0)
            throw Error(file + ": " + std::string(NameOf(static_cast<HumanBone>(i))) + " is missing");
    }
    return skeleton;
}

}  // namespace

float Skeleton::LegLength(int side) const {
    return glm::length(Offsets[static_cast<int>(HumanBone::LeftLowerLeg) + side]) +
           glm::length(Offsets[static_cast<int>(HumanBone::LeftFoot) + side]);
}

const Skeleton& Skeleton::Get(std::string_view name) {
    static std::map<std::string, std::unique_ptr<Skeleton>, std::less<>> kept;
    auto found = kept.find(name);
    if (found == kept.end()) found = kept.emplace(std::string(name), Read(name)).first;
    return *found->second;
}

}  // namespace engine
