#pragma once

#include "app/Reader/Content/BookPages.h"

// Walks through a book's paragraphs, across chapters, as far as these are on the device. Where there is no
// further one the text is null.
class BookParagraphs {
public:
    explicit BookParagraphs(ZQKernel& kernel) : kernel(kernel), pages(&kernel) {}

    // For a page that begins at the element: from the beginning of the sentence there.
    ZQParagraph firstFrom(const Ref<ZQOutline>& chapter, int element) const;
    ZQParagraph after(const ZQParagraph& paragraph) const;
    ZQParagraph before(const ZQParagraph& paragraph) const;
    static bool isEmpty(const ZQParagraph& paragraph);

private:
    ZQParagraph forwardFrom(Ref<ZQOutline> chapter, int element) const;
    int elementCountOf(const Ref<ZQOutline>& chapter) const;

    ZQKernel& kernel;
    BookPages pages;
};
