/*
 * Makes a row for each example book, with the book's kind as its section, and hands the finished
 * list to a proxy that shows titled sections. A tap finds its row through that proxy and shows the
 * book's title.
 */
#include "app/Examples/ExampleSectionsController.h"

#include "app/Examples/ExampleBooks.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExampleSectionsController)

void ExampleSectionsController::buildData() {
    ZQTableContentViewController::buildData();
    CellViewModels rows;
    for (const QVariantMap& book : exampleBooks()) {
        const auto row = ZQ50TableViewCellViewModel::modelWithReuseIdentifier("TitleCell", book);
        row->sectionIdentifier = book["kind"].toString();
        // The row before is settled only when its successor is known: with kinds A, A, B the first
        // row gets true and the second false, while the last one keeps its default.
        if (!rows.isEmpty())
            rows.last()->sep_visible = rows.last()->sectionIdentifier == row->sectionIdentifier;
        rows << row;
    }
    const auto tapped = CellEvent::command(this, [this](const CellEvent& event) {
        const QVariant book = proxy->viewModelAtIndexPath(event.indexPath)->model;
        ZQHUD::tipWithMessage(valueAtPath(book, "title").toString());
    });
    proxy =
        make<ZQ50TableViewWithSectionProxy>(tableView.get(), Signal<CellViewModels>::just(rows), 50, tapped);
    proxy->setSectionViewType(ZQ50TableViewWithSectionProxy::TitleHeader);
}

#include "moc_ExampleSectionsController.cpp"
