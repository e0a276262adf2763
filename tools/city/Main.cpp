// Builds the city from its description:  tool_city DESCRIPTION FOLDER [tell]
// Writes the scene and its baked data into the folder, laid out like content/. The same description always gives the
// same city.
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/base/Errors.h"
#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "tools/city/Bake.h"
#include "tools/city/MapPicture.h"
#include "tools/city/SceneWriter.h"

namespace city {
namespace {

std::string Read(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw Error(file + " can't be read");
    std::ostringstream text;
    text << stream.rdbuf();
    return std::move(text).str();
}
/// Writes the file as a whole or not at all: the game may be reading it.
void Write(const std::filesystem::path& file, std::string_view data) {
    std::filesystem::create_directories(file.parent_path());
    const std::filesystem::path fresh = file.string() + ".new";
    std::ofstream stream(fresh, std::ios::binary);
    stream.write(data.data(), static_cast<std::streamsize>(data.size()));
    if (!stream.flush()) throw Error(fresh.string() + " can't be written");
    stream.close();
    std::filesystem::rename(fresh, file);
}

void Build(const std::string& file, const std::filesystem::path& folder, bool tells) {
    Description description;
    const std::string text = Read(file);
    ReadJson(text, file, description);
    const Plan plan = Plan::Of(std::move(description));
    const Bake bake = Bake::Of(plan);
    std::vector<Node> nodes = NodesOf(plan);
    for (Node& node : NodesOf(plan, bake)) nodes.push_back(std::move(node));
    Write(folder / "navigation/City.nav",
          {reinterpret_cast<const char*>(bake.Navigation.data()), bake.Navigation.size()});
    Write(folder / "config/ScenePropsStatistic.json", StatisticOf(plan));
    Write(folder / "pictures/CityMap.png", MapPictureOf(plan));
    Write(folder / "scenes/City.json", WriteScene(nodes));  // last: it shows that the others are complete
    if (!tells) return;
    std::printf("%zu crossings, %zu roads, %zu blocks, %zu houses, %zu props, %d left turns closed\n",
                plan.Streets.Crossings.size(), plan.Traffic.Roads.size(), plan.Blocks.All.size(),
                plan.Blocks.Houses.size(), plan.Props.size(), plan.Traffic.DroppedTurns);
}

}  // namespace
}  // namespace city

int main(int count, char** words) {
    try {
        if (count < 3) throw engine::ArgumentError("tool_city DESCRIPTION FOLDER [tell]");
        city::Build(words[1], words[2], count > 3);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
