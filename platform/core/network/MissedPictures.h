#pragma once

#include "platform/core/network/ImageCache.h"

// Pictures for which no server has answered, or one that was out of order. They are asked for again after
// growing pauses, and at once when the network is back. An image view does so by itself: it tells the
// failure, and shows the picture when it comes after all.
namespace MissedPictures {
bool isMissed(const Error& error); // not for a picture that doesn't exist

// Ends when the picture has come, or turns out not to exist. It is given up once its asker has gone, or the
// task is cancelled.
AsyncTask<ImageCache::Picture> await(const QString& address, const Context& asker);

void networkDidReturn();
}
