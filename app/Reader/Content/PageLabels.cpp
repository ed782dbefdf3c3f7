/*
 * Writes the chapter name and page number around a page's text, and hides those labels that a
 * picture on the page would run under. The name depends on whether an entry of the contents begins
 * on this very page.
 */
#include "app/Reader/Content/PageLabels.h"

#include "app/Services/OpenBooks/Kernel/ChosenCharacters.h"

namespace {

bool beginsOn(const ZQBookPage& page, const ZQOutline& entry) {
    return entry.outlineIndex == page.outline->outlineIndex && entry.pageIndex == page.pageNumber;
}

// A title that stands on the page isn't said above it once more.
QString chapterNameOf(const ZQBookPage& page, const BookPages& pages) {
    const bool isCover = pages.isFirst(page) && page.readBook->importType <= ZQEBook::Epub;
    if (isCover) return {};
    const Ref<ZQOutline> entry = pages.entryOnPage(page, 1);
    // A page in the middle of a chapter names the entry it belongs to.
    if (!beginsOn(page, *entry)) return entry->text;
    const Ref<ZQOutline> above = pages.entryOnPage(page, 0);
    // If a section begins on page 5, the entry above it is named, unless that one begins on page 5
    // too; then, as on page 0 of a chapter, the book's name stands in.
    return page.pageNumber == 0 || beginsOn(page, *above) ? page.readBook->name : above->text;
}

}

void PageLabels::setChapterName(ZQPageView& view, const BookPages& pages) {
    view.chapterNameLabel->setText(inChosenCharacters(chapterNameOf(*view.page(), pages)));
}

void PageLabels::setPageNumber(ZQPageView& view, int pagesOfBook) {
    // Counted from 0 inside, shown from 1.
    const int number = BookPages::numberInBook(*view.page()) + 1;
    view.pageNumLabel->setText(QStringLiteral("%1/%2").arg(number).arg(pagesOfBook));
}

void PageLabels::hideWhatThePageCovers(ZQPageView& view) {
    constexpr int wholePage =
        ZQBookPage::FullScreenPicture | ZQBookPage::Cover | ZQBookPage::AcrossPagePicture;
    const int type = view.page()->pageType;
    // A picture that bleeds at the top hides this label and leaves the footer alone.
    view.chapterNameLabel->setHidden(type & (wholePage | ZQBookPage::BleedTop));
    const bool hidesFooter = type & (wholePage | ZQBookPage::BleedBottom);
    view.batteryView->setHidden(hidesFooter);
    view.timeLabel->setHidden(hidesFooter);
    view.pageNumLabel->setHidden(hidesFooter);
}
