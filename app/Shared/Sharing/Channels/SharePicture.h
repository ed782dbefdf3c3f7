#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/ui/UIImage.h"

class ShareInfo;

// The small picture that goes with a link.
namespace SharePicture {
UIImage fitted(const UIImage& image); // into 150 by 150 points

// From the record's address, else its own; no image when it has neither. Never fails.
AsyncTask<UIImage> downloadImage(const ShareInfo& info);
}
