/*
 * Lists for the DESCRIBE macro the members of a model and of the four kinds of parts it holds.
 */
#include "engine/render/ShapeModel.h"

namespace engine {

DESCRIBE(Shape, Form, Look, Position, Rotation, Size, Bevel, Taper, Shear, Main, Second, Amount, Word, Bone, Slot)
DESCRIBE(Patch, Look, Main, Amount, Points, Triangles)
DESCRIBE(GroundMark, Position, HalfSize, Soft, Light, Shade)
DESCRIBE(Glow, Position, Size, Light, IsLamp, IsHaze)
DESCRIBE(ShapeModel, Shapes, Patches, Marks, Glows)

}  // namespace engine
