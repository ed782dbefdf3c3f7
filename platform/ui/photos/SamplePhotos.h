#pragma once

#include "platform/ui/UIImage.h"

// The landscapes that a new album begins with.
namespace SamplePhotos {
int count();
UIImage draw(int number);
}
