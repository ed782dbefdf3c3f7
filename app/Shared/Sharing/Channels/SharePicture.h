#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/ui/UIImage.h"

class ShareInfo;

class UIViewController;

namespace SharePicture {
// What is shared is itself a picture, or becomes one that shows a passage from the reader. Nothing where a
// link is shared. Never fails.
std::optional<AsyncTask<UIImage>> inPlaceOfLink(const Ref<ShareInfo>& info, UIViewController* parent);

// The small picture that goes with a link.
UIImage fitted(const UIImage& image); // into 150 by 150 points

// From the record's address, else its own; no image when it has neither. Never fails.
AsyncTask<UIImage> downloadImage(const ShareInfo& info);
}
