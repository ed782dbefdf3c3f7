#pragma once

#include "app/Services/Posting/PictureStore.h"

// The one post that the current user has begun and not published, be it in a bar or in the reader.
struct PostDraft {
    static PostDraft load(); // an empty one when there is none
    bool save() const;       // an empty one leaves none; false when it can't be written

    QString title;
    QString content;
    PictureStore::Pictures pictures;
    QString ratedBook = {};
    int stars = 0;

    int starsFor(const QString& bookId) const { return bookId == ratedBook ? stars : 0; }
};
