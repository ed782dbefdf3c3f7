#pragma once

#include "app/Reader/Search/ZQBookInnerSearchResult.h"
#include "app/Services/OpenBooks/Kernel/ZQPageModelProtocol.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/Services/OpenBooks/ZQReadBook.h"

// One page of a book, filled step by step: the screens place it, the kernel says what it holds.
class ZQBookPage : public ZQPageModelProtocol {
    Q_OBJECT
public:
    Ref<ZQReadBook> readBook;
    QList<Ref<ZQReadNote>> notes; // and underlines
    QList<Ref<ZQBookInnerSearchResult>> searchResults;

    // The same page of the very same chapter.
    bool isEqual(const ZQPageModelProtocol& other) const;
    QString description() const;

    // Reads the notes that touch the page from the database, in the order of the text.
    void loadNotes();
};
