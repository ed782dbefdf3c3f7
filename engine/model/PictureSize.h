#pragma once

#include "engine/book/PictureStore.h"

#include <string>

namespace engine {

// Of a picture of the open book; see PictureStore::naturalSize.
PictureSize readPictureSize(const std::string& path, bool throughPlatform);

// How much a picture counts as text.
int weighPicture(double area, float factor);

}
