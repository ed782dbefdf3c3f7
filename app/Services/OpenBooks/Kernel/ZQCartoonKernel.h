#pragma once

#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"

// Comics: EPUB books in which each page is a picture. Counting fills the imageInfos of the chapters.
// Here the completion of a count that was cancelled hears of it.
class ZQCartoonKernel : public ZQEpubKernel {
    Q_OBJECT
public:
    bool isCartoon();

    void getTotalPageCountWithCompletion(const CountCompletion& completion) override;
    void getPageCountWithChapterNum(int chapter, const CountCompletion& completion) override;

private:
    QList<ZQImageInfo> readPages(const ZQOutline& chapter, int position);
    int findPage(const ZQOutline& chapter); // of an entry of the contents, in its file
    Count countBook(const ZQParserOperation& operation);
    Count countChapter(int chapter);
};
