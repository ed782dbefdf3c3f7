/*
 * Opens a container with up to three lists, as many as the tag of the tapped view says. The lists
 * all show the same example books, while their totals are numbers given at creation and not counts
 * of the rows.
 */
#include "app/Examples/ExampleMyListsController.h"

#include "app/Examples/ExampleBooks.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ExampleCountedListController)
REGISTER_CLASS(ExampleMyListsController)

namespace {
Ref<UIViewController> countedList(const QString& title, qint64 total) {
    const auto page = make<ExampleCountedListController>();
    // The title also goes into totalCountName: "电子书" becomes "电子书累计".
    page->setTitle(title);
    page->total = total;
    return page;
}
}

Signal<CellViewModels> ExampleCountedListController::tableViewDataSourceSignal() {
    CellViewModels rows;
    for (const QVariantMap& book : exampleBooks())
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("BookCell", book);
    // The rows are complete at this point, so a signal with this one value is enough.
    return Signal<CellViewModels>::just(rows);
}

void ExampleMyListsController::openLists(UIView* sender) {
    const auto lists = make<MyReadingListController>();
    lists->setTitle("我的订单");
    lists->backgroundImage = UIImage::imageNamed("gerenzhongxin_wodeyigou_yigou");
    lists->firstListName = "电子书";
    lists->secondListName = "纸书";
    lists->thirdListName = "听书";
    lists->firstController = countedList(lists->firstListName, 14);
    // A tag of 1 leaves the second and third controller unset, 2 adds the second, and 3 fills
    // both.
    if (sender->tag() > 1) lists->secondController = countedList(lists->secondListName, 99999);
    if (sender->tag() > 2) lists->thirdController = countedList(lists->thirdListName, 105999);
    navigationController()->pushViewController(lists, true);
}

#include "moc_ExampleMyListsController.cpp"
