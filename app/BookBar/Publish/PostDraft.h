#pragma once

#include "app/BookBar/Publish/PictureStore.h"

// The one post that was begun and not published, be it in a bar or in the reader.
struct PostDraft {
    static PostDraft load(); // an empty one when there is none
    void save() const;       // an empty one leaves none

    QString title;
    QString content;
    PictureStore::Pictures pictures;
};
