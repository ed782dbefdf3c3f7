#include "app/BookStore/Detail/Cells/BookBriefCell.h"

#include "app/BookStore/Detail/Model/BookViewModel.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(BookBriefCell)

void BookBriefCell::setModel(const QVariant& model) {
    constexpr int foldedLines = 4;
    ZQ50BindableTableViewCell::setModel(model);
    const auto book = refIn<BookViewModel>(model);
    if (!book) return;
    const QRectF room(0, 0, UIScreen::mainScreen().bounds().width() - 2 * Look::margin, 1e6);
    const bool isLong = briefLabel->textRectForBounds(room, 0).height() >
                        briefLabel->textRectForBounds(room, foldedLines).height();
    briefLabel->setNumberOfLines(book->isBriefUnfolded ? 0 : foldedLines);
    foldLabel->setText(book->isBriefUnfolded ? "收起" : "展开");
    setCollapsed(foldLabel.get(), !isLong);
}

#include "moc_BookBriefCell.cpp"
