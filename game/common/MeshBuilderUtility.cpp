#include "game/common/MeshBuilderUtility.h"

namespace game {

std::shared_ptr<Mesh> MeshBuilderUtility::CreateCube(float length, float width, float height) {
    const Vector3 half = Vector3{length, width, height} * 0.5f;
    constexpr Vector3 Corners[] = {{-1, -1, 1}, {1, -1, 1}, {1, -1, -1}, {-1, -1, -1},
                                   {-1, 1, 1},  {1, 1, 1},  {1, 1, -1},  {-1, 1, -1}};
    struct Face {
        int At[4];
        Vector3 Normal;
    };
    constexpr Face Faces[] = {{{0, 1, 2, 3}, {0, -1, 0}}, {{7, 4, 0, 3}, {-1, 0, 0}}, {{4, 5, 1, 0}, {0, 0, 1}},
                              {{6, 7, 3, 2}, {0, 0, -1}}, {{5, 6, 2, 1}, {1, 0, 0}},  {{7, 6, 5, 4}, {0, 1, 0}}};
    auto mesh = std::make_shared<Mesh>();
    for (const Face& face : Faces) {
        auto first = static_cast<std::uint32_t>(mesh->Vertices.size());
        for (int corner : face.At) {
            mesh->Vertices.push_back(half * Corners[corner]);
            mesh->Normals.push_back(face.Normal);
        }
        for (Vector2 coordinate : {Vector2{1, 1}, {0, 1}, {0, 0}, {1, 0}}) mesh->Coordinates.push_back(coordinate);
        for (std::uint32_t corner : {3u, 1u, 0u, 3u, 2u, 1u}) mesh->Triangles.push_back(first + corner);
    }
    return mesh;
}

}  // namespace game
