/*
 * Collapses and hides the labels for which the book has nothing to tell, so that they leave no
 * gap.
 */
#include "app/BookStore/Detail/Cells/BookExtreInfoCell.h"

#include "app/Services/StoreBooks/BookViewModel.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(BookExtreInfoCell)

void BookExtreInfoCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto book = refIn<BookViewModel>(model);
    if (!book) return;
    // Both states are set on each call, because a reused row may have hidden a label for the book
    // before. A label that is not connected is skipped.
    const auto keepIf = [](const Ref<UILabel>& label, bool hasText) {
        if (!label) return;
        setCollapsed(label.get(), !hasText);
        label->setHidden(!hasText);
    };
    keepIf(lblPublisher, !book->publisher().isEmpty());
    keepIf(lblIsbn, !book->ISBN().isEmpty());
    keepIf(dateLabel, !book->publishDate().isEmpty());
    keepIf(wordLabel, !book->wordNumber().isEmpty() && book->mediaType() != MediaType::Comic);
    keepIf(bookSizeLabel, book->isEbook);
}

#include "moc_BookExtreInfoCell.cpp"
