#pragma once
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace game {

using Json = nlohmann::json;

/// Authored files in their original form, for tests that list what a new piece of content still needs.
struct ContentFiles {
    static Json Read(const std::string& file) {
        std::ifstream input("content/" + file);
        return Json::parse(input);
    }
    /// Whether it appears anywhere in the document, as a key or as a text on its own.
    static bool Knows(const Json& json, const std::string& text) {
        if (json.is_string()) return json == text;
        if (json.is_object() && json.contains(text)) return true;
        return json.is_structured() && std::ranges::any_of(json, [&](const Json& part) { return Knows(part, text); });
    }
    static std::vector<std::string> In(const std::string& folder) {
        std::vector<std::string> files;
        for (const auto& file : std::filesystem::directory_iterator("content/" + folder))
            files.push_back(folder + "/" + file.path().filename().string());
        std::ranges::sort(files);
        return files;
    }
};

}  // namespace game
