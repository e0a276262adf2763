#include "engine/ui/StillPicture.h"

#include <png.h>

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "engine/base/Log.h"
#include "engine/storage/Content.h"

namespace engine {
namespace {

std::unique_ptr<StillPicture> Read(const std::string& file) {
    if (!std::filesystem::exists(file)) return nullptr;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (png_image_begin_read_from_file(&image, file.c_str()) == 0) {
        Log::Error("Can't read " + file + ": " + image.message);
        return nullptr;
    }
    image.format = PNG_FORMAT_RGBA;
    auto picture = std::make_unique<StillPicture>();
    picture->Width = static_cast<int>(image.width);
    picture->Height = static_cast<int>(image.height);
    picture->Pixels.resize(PNG_IMAGE_SIZE(image));
    if (png_image_finish_read(&image, nullptr, picture->Pixels.data(), 0, nullptr) == 0) {
        Log::Error("Can't read " + file + ": " + image.message);
        return nullptr;
    }
    return picture;
}

}  // namespace

StillPicture* StillPicture::Find(std::string_view name) {
    static auto& known = *new std::map<std::string, std::unique_ptr<StillPicture>, std::less<>>;
    auto found = known.find(name);
    if (found == known.end()) {
        const std::string path = "/pictures/" + std::string(name) + ".png";
        std::string file = Content::Folder() + path;
        if (!std::filesystem::exists(file)) file = Content::MadeFolder() + path;
        found = known.emplace(name, Read(file)).first;
    }
    return found->second.get();
}

}  // namespace engine
