/*
 * Decides whether a book's brief is long enough to fold, and sets the line limit and the fold
 * label from the book's isBriefUnfolded.
 */
#include "app/BookStore/Detail/Cells/BookBriefCell.h"

#include "app/Services/StoreBooks/BookViewModel.h"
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
    // Measuring changes the label's line limit, so the real limit must be set after both calls.
    const auto heightWith = [this](int lines) {
        briefLabel->setNumberOfLines(lines);
        const double width = UIScreen::mainScreen().bounds().width() - 2 * Look::margin;
        return briefLabel->sizeThatFits({width, 1e6}).height();
    };
    // A limit of 0 means none. A text of four lines measures the same both ways and is not long;
    // one of five is.
    const bool isLong = heightWith(0) > heightWith(foldedLines);
    briefLabel->setNumberOfLines(book->isBriefUnfolded ? 0 : foldedLines);
    foldLabel->setText(book->isBriefUnfolded ? "收起" : "展开");
    setCollapsed(foldLabel.get(), !isLong);
    setUserInteractionEnabled(isLong);
}

#include "moc_BookBriefCell.cpp"
