#pragma once

#include "platform/core/AsyncTask.h"

// Puts e-books, by their ids, or paper books, written "id.count,id.count", into the user's cart. Not again
// while the sender waits for an answer.
AsyncTask<> addToCart(Object& sender, const QString& products, const QString& channelId, bool ebook);
