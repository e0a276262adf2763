/*
 * Looks up authored assets by id. The public lists are the source, and Initialize turns each into
 * a hash index that the lookups by id read, so it must run before them and again after the lists
 * change. Most kinds are stored ready to return, but a scriptable object is stored by name and
 * loaded when asked for.
 */
#include "game/common/assets/AssetDatabase.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/scene/Assets.h"
#include "game/common/AssertUtils.h"
#include "game/common/configs/ConfigurationException.h"

namespace game {

DESCRIBE(GameObjectAsset, Id, GameObject)
DESCRIBE(SpriteAsset, Id, Sprite)
DESCRIBE(VideoClipAsset, Id, Video)
DESCRIBE(ScriptableObjectAsset, Id, ScriptableObject)
DESCRIBE(AssetDatabase, VideoAssetSet, SpriteAssetSet, GameObjectAssetSet, ScriptableObjectAssetSet)

namespace {

// Builds the index in a local, so a duplicate id throws before the member it is meant for is
// replaced. Indexes that Initialize has already assigned by then keep their new contents.
template <class Index, class Records, class Take> Index IndexOf(const Records& records, const Take& asset) {
    Index index;
    for (const auto& record : records) {
        if (!index.emplace(record.Id, asset(record)).second) {
            throw ArgumentError(Format("Two assets have the id {0}", record.Id.Text()));
        }
    }
    return index;
}

// Returns a reference into the index, which is valid only until the next Initialize replaces the
// contents.
template <class Index, class Id> const auto& Find(const Index& index, const Id& id, const char* kind) {
    auto found = index.find(id);
    if (found == index.end()) {
        throw ConfigurationException(Format("Can't find {0} with id {1}", kind, id.Text()));
    }
    return found->second;
}

}  // namespace

void AssetDatabase::Initialize() {
    _videoAssetsIndex =
        IndexOf<decltype(_videoAssetsIndex)>(VideoAssetSet, [](const VideoClipAsset& asset) { return asset.Video; });
    _spriteAssetsIndex =
        IndexOf<decltype(_spriteAssetsIndex)>(SpriteAssetSet, [](const SpriteAsset& asset) { return asset.Sprite; });
    _gameObjectAssetsIndex = IndexOf<decltype(_gameObjectAssetsIndex)>(
        GameObjectAssetSet, [](const GameObjectAsset& asset) { return asset.GameObject; });
    _scriptableObjectsIndex = IndexOf<decltype(_scriptableObjectsIndex)>(
        ScriptableObjectAssetSet, [](const ScriptableObjectAsset& asset) { return asset.ScriptableObject; });
}

VideoClip AssetDatabase::GetVideoClip(const VideoClipAssetId& assetId) const {
    AssertUtils::NotEmpty(assetId, "assetId");
    return Find(_videoAssetsIndex, assetId, "VideoClipAsset");
}

Sprite AssetDatabase::GetSprite(const SpriteAssetId& assetId) const {
    Sprite sprite;
    // A record whose sprite is missing ends in the same error as an unknown id.
    if (!TryGetSprite(assetId, sprite)) {
        throw ConfigurationException(Format("Can't find {0} with id {1}", "SpriteAsset", assetId.Text()));
    }
    return sprite;
}

bool AssetDatabase::TryGetSprite(const SpriteAssetId& assetId, Sprite& sprite) const {
    auto found = _spriteAssetsIndex.find(assetId);
    // The output is overwritten even on failure, so a caller can't keep a fallback in it. The
    // result depends on the sprite and not on whether the id was found: a known id with a missing
    // sprite also gives false.
    sprite = found == _spriteAssetsIndex.end() ? Sprite() : found->second;
    return !sprite.IsMissing();
}

const SceneObject& AssetDatabase::GetGameObject(const GameObjectAssetId& assetId) const {
    AssertUtils::NotEmpty(assetId, "assetId");
    return *Find(_gameObjectAssetsIndex, assetId, "GameObjectAsset");
}

std::vector<const SceneObject*> AssetDatabase::GetAllGameObjects() const {
    std::vector<const SceneObject*> objects;
    // Reads the list and not the index, so it keeps the authored order and includes objects from
    // TryAdd before the next Initialize.
    for (const GameObjectAsset& asset : GameObjectAssetSet) {
        objects.push_back(asset.GameObject);
    }
    return objects;
}

const void* AssetDatabase::GetScriptableObject(const ScriptableObjectAssetId& assetId, const Type& type) const {
    AssertUtils::NotEmpty(assetId, "assetId");
    const std::string& name = Find(_scriptableObjectsIndex, assetId, "ScriptableObjectAsset");
    // The id is known at this point, so a null result is reported as a wrong type, not as a
    // missing id.
    if (const void* asset = Assets::TryLoad(type, name)) {
        return asset;
    }
    throw ConfigurationException(
        Format("{0} with id {1} is not of type {2}", "ScriptableObjectAsset", assetId.Text(), type.Name()));
}

bool AssetDatabase::TryAdd(const std::string& assetId, const SceneObject& prefab) {
    const GameObjectAssetId id(assetId);
    // Either match is enough: with the id "a" on object P in the list, both "a" with another
    // object and "b" with P are refused.
    const auto isSame = [&](const GameObjectAsset& asset) { return asset.GameObject == &prefab || asset.Id == id; };
    if (std::any_of(GameObjectAssetSet.begin(), GameObjectAssetSet.end(), isSame)) return false;
    // Only the address is stored, so the prefab must outlive the database's use of it.
    GameObjectAssetSet.push_back({id, &prefab});
    return true;
}

}  // namespace game
