/*
 * Finds the paragraph at, after or before a position by asking the kernel element by element and
 * stepping into the neighbouring chapter when one runs out. Both directions stop at a chapter that
 * isn't on the device and then return a paragraph with null text, which callers test for.
 */
#include "app/Reader/Speech/BookParagraphs.h"

#include <QFileInfo>

namespace {
// A serial's chapter may not have been fetched yet.
bool isOnDevice(const Ref<ZQOutline>& chapter) {
    // An outline without a chapterId needs no file check; one with an id also needs its document
    // on disk.
    return chapter && chapter->isExist &&
           (chapter->chapterId.isEmpty() || QFileInfo::exists(chapter->documentPath));
}
}

ZQParagraph BookParagraphs::firstFrom(const Ref<ZQOutline>& chapter, int element) const {
    const ZQParagraph first = kernel.getParagraphWithOutline(chapter, element, true, true);
    return first.text.isNull() ? forwardFrom(chapter, element + 1) : first;
}

ZQParagraph BookParagraphs::after(const ZQParagraph& paragraph) const {
    return forwardFrom(paragraph.outline, paragraph.endElementIndex + 1);
}

// Elements outside of all paragraphs, and chapters without elements, are passed over.
ZQParagraph BookParagraphs::forwardFrom(Ref<ZQOutline> chapter, int element) const {
    for (; isOnDevice(chapter); chapter = pages.chapterAfter(*chapter), element = 0) {
        for (const int count = elementCountOf(chapter); element < count; ++element) {
            const ZQParagraph found = kernel.getParagraphWithOutline(chapter, element, false, true);
            // A paragraph that ends before the element asked for would send after() back over text
            // already passed, so it is skipped.
            if (!found.text.isNull() && found.endElementIndex >= element) return found;
        }
    }
    return {};
}

ZQParagraph BookParagraphs::before(const ZQParagraph& paragraph) const {
    Ref<ZQOutline> chapter = paragraph.outline;
    // The search starts just below the paragraph, at element 11 for one that starts at 12; in an
    // earlier chapter it starts at the last element.
    for (int end = paragraph.startElementIndex;; end = elementCountOf(chapter)) {
        for (int element = end - 1; element >= 0; --element) {
            const ZQParagraph found = kernel.getParagraphWithOutline(chapter, element, false, false);
            if (!found.text.isNull()) return found;
        }
        chapter = pages.chapterBefore(*chapter);
        if (!isOnDevice(chapter)) return {};
    }
}

bool BookParagraphs::isEmpty(const ZQParagraph& paragraph) {
    return paragraph.startElementIndex == paragraph.endElementIndex && paragraph.text.trimmed().isEmpty();
}

// A chapter knows it only once it has been counted by itself, which the voice may be ahead of.
int BookParagraphs::elementCountOf(const Ref<ZQOutline>& chapter) const {
    if (chapter->elementCount > 0) return chapter->elementCount;
    // Without a stored count, the end of the chapter's last page serves: if that page ends at
    // element 57, the count is 58. If the page isn't found the count is 0 and the chapter is
    // passed over.
    const int lastPage = kernel.pageCountInChapterNumber(pages.positionOf(*chapter)) - 1;
    int first = -1, last = -1;
    return kernel.getPageStartIndex(first, last, lastPage, chapter) ? last + 1 : 0;
}
