#pragma once
#include <string>

#include "Engine/Object.h"

// What a machine can judge of a screen.
namespace Engine {

// What is wrong with what an object and all below it show, a line for each fault: controls too small for a thumb,
// squeezed to nothing, covered or beyond the screen; texts without contrast, cut, or under something else; lists that
// show less than a row. What lies under a sheet that takes all touches, as menus have it, is not judged.
std::string FaultsOf(const Object& shown);
// Of everything over the world.
std::string FaultsOfScreen();
// All that stands there, row by row, as one would read it aloud: [a button], [-one that cannot be touched-], <a sign>.
std::string WordsOfScreen();

inline bool Holds(const Rectangle& outer, const Rectangle& inner) {
    return inner.X > outer.X - 1 && inner.Y > outer.Y - 1 && inner.Max().x < outer.Max().x + 1 &&
           inner.Max().y < outer.Max().y + 1;
}

}  // namespace Engine
