#pragma once

#include "platform/ui/UIFont.h"

// The application's own two faces, which take the place of whatever font a screen asks for.
namespace FontHacker {
void install(); // counts for fonts that are made afterwards

UIFont getNormalFont(double size);
UIFont getBlodFont(double size);
}
