#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/ui/UIImage.h"

// The phone's photos: the pictures in the folder "Photos" of its home. A new album comes with a few.
namespace PhotoAlbum {
QString folder();
QStringList photoPaths(); // the latest first

// Upright, and no longer on either side than so many pixels. No image when the file holds none.
// Any thread may ask.
inline constexpr int fullSide = 4096;
inline constexpr int screenSide = 1334;
UIImage imageAt(const QString& path, int longestSide = fullSide);

AsyncTask<> save(const UIImage& image); // ends on the main thread
}
