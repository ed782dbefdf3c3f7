#pragma once

#include "app/Reader/Pages/ZQBookPage.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "engine/entry/PageInfo.h"

#include <optional>

// A place in a book that stays the same under every page style.
struct ReadingPlace {
    qint64 chapterIndex = 0;
    int elementIndex = 0;
    QString anchor;        // where there is one, it says the place
    double shareAbove = 0; // of a picture that goes on over pages, how much of it has been read

    static ReadingPlace of(const ZQBookMark& mark) {
        return {mark.chapterIndex, int(mark.elementStartIndex), {}, mark.placeInPicture().value_or(0)};
    }
    bool operator==(const ReadingPlace&) const = default;
};

// Where the reader is: in the database, and for laying the book out anew.
class ReadingPosition {
public:
    Ref<ZQBookMark> curReadBookmark; // saved or jumped to last

    // It stays while the pages that are shown hold it. Were it each one's first element, every change of
    // style would lead a little further back.
    std::optional<ReadingPlace> place;

    void saveCurReadBookmark(const ZQBookPage& page);
    bool isAt(const ReadingPlace& place) const; // on the page saved last; anywhere before there is one

private:
    struct Extent {
        qint64 chapterIndex;
        engine::PageRange elements;

        bool holds(const ReadingPlace& place) const;
    };

    std::optional<Extent> savedPage;
};
