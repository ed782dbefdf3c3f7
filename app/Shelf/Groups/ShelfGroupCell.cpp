/*
 * Fills a group's cell from its ShelfItem with the name, the number of books and as many covers as
 * there are cover views.
 */
#include "app/Shelf/Groups/ShelfGroupCell.h"

#include "app/Shelf/Groups/ShelfArrangement.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ShelfGroupCell)

void ShelfGroupCell::showGroup(const ShelfItem& item) {
    accessibilityLabel = item.name();
    nameLabel->setText(item.name());
    stateLabel->setText(QString("共%1本").arg(item.books.size()));
    for (qsizetype place = 0; place < coverViews.size(); ++place) {
        // value() gives null past the last book, so views without a book are hidden rather than
        // left with a former group's cover.
        const Ref<ZQEBook> book = item.books.value(place);
        coverViews[place]->setHidden(!book);
        if (book) coverViews[place]->showBook(*book);
    }
}

#include "moc_ShelfGroupCell.cpp"
