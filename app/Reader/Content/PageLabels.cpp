#include "app/Reader/Content/PageLabels.h"

namespace {

QString chapterNameOf(const ZQBookPage& page, const BookPages& pages) {
    const bool isCover = pages.isFirst(page) && page.readBook->importType <= ZQEBook::Epub;
    if (isCover) return {};
    // A title that stands on the page isn't said above it once more.
    if (page.pageNumber == 0 && page.outline->level == 0) return page.readBook->name;
    const Ref<ZQOutline> entry = pages.entryOnPage(page, 1);
    if (entry->pageIndex != page.pageNumber) return entry->text;
    // Where several chapters share a file, it bears the name of the first one.
    const bool isOtherChapter = entry->level == 0 && entry->chapterIndex != page.outline->chapterIndex;
    return isOtherChapter ? page.readBook->name : page.outline->text;
}

}

void PageLabels::setChapterName(ZQPageView& view, const BookPages& pages) {
    view.chapterNameLabel->setText(chapterNameOf(*view.page(), pages));
}

void PageLabels::setPageNumber(ZQPageView& view, int pagesOfBook) {
    const int number = BookPages::numberInBook(*view.page()) + 1;
    view.pageNumLabel->setText(QStringLiteral("%1/%2").arg(number).arg(pagesOfBook));
}

void PageLabels::hideWhatThePageCovers(ZQPageView& view) {
    constexpr int wholePage =
        ZQBookPage::FullScreenPicture | ZQBookPage::Cover | ZQBookPage::AcrossPagePicture;
    const int type = view.page()->pageType;
    view.chapterNameLabel->setHidden(type & (wholePage | ZQBookPage::BleedTop));
    const bool hidesFooter = type & (wholePage | ZQBookPage::BleedBottom);
    view.batteryView->setHidden(hidesFooter);
    view.timeLabel->setHidden(hidesFooter);
    view.pageNumLabel->setHidden(hidesFooter);
}
