/*
 * Shows the example books six at a time and lets the user delete them. showPage puts rows into the
 * model of business, from where the data source signal takes them to the table. loadData merely
 * delays showPage. Events of the cells arrive in handleExampleBookCellEvent, and a deletion goes
 * through a sheet before it reaches the proxy.
 */
#include "app/Examples/ExampleListController.h"

#include "app/Examples/ExampleBooks.h"
#include "app/ZQ50UI/Popup/AlertSheetPopupController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ExampleBookCell)
REGISTER_CLASS(ExampleListController)

namespace {
constexpr int pageSize = 6;
constexpr double serverDelay = 0.8; // as if the books came from afar
}

void ExampleBookCell::awakeFromNib() {
    ZQ50SwipeTableViewCell::awakeFromNib();
    const auto remove = make<UIButton>();
    remove->setTitle("删除");
    remove->setTitleColor(Qt::white);
    remove->setBackgroundColor(Look::accent(), UIControl::Normal);
    // With this single button, didTriggerRightUtilityButton can ignore the index it gets; a second
    // button would need it.
    setRightUtilityButtons({remove}, 75);
}

Signal<CellViewModels> ExampleListController::tableViewDataSourceSignal() {
    return cellViewModelsOf(business.get());
}

void ExampleListController::buildData() {
    // Made before the base class builds its data, because tableViewDataSourceSignal reads it.
    business = make<ZQBusiness>();
    ZQTableContentWithProxyViewController::buildData();
}

void ExampleListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    showPage(0);
}

// The cursor is the index of the first book wanted; an empty one converts to 0 and so starts over.
void ExampleListController::loadData(const QVariant& cursor) {
    mainQueueAfter(serverDelay, this, [this, first = cursor.toInt()] { showPage(first); });
}

void ExampleListController::showPage(int first) {
    const QList<QVariantMap> books = exampleBooks();
    CellViewModels rows;
    // mid() stops at the end of the list: of 14 books the pages starting at 0, 6 and 12 get 6, 6
    // and 2. After the last, 18 < 14 is false and no more are offered.
    for (const QVariantMap& book : books.mid(first, pageSize))
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("ExampleBookCell", book);
    // Only the first page clears the old rows, and it must do so before the new ones arrive; later
    // pages add to what is there.
    if (first == 0) proxy->reset();
    business->setModel(QVariant::fromValue(rows));
    setBegin(first + pageSize);
    setHasMoreData(first + pageSize < books.size());
}

void ExampleListController::handleExampleBookCellEvent(ExampleBookCell* cell, const NSIndexPath&, int event,
                                                       UIView*) {
    const QString title = valueAtPath(cell->model(), "title").toString();
    if (event == CellEvent::Selected) ZQHUD::tipWithMessage(title);
    if (event == ExampleBookCell::BuyTapped) ZQHUD::tipWithMessage(QString("选择了《%1》").arg(title));
    if (event != ExampleBookCell::DeleteTapped) return;
    cell->hideRightUtility();
    askToDelete(cell->viewModel);
}

// Takes the row itself instead of its index, which is looked up only once the user has answered,
// as rows may have moved by then.
void ExampleListController::askToDelete(const Ref<ZQ50TableViewCellViewModel>& row) {
    AlertSheetPopupController::presentWithTitle(
        "确定删除这本书？", {"确定", "取消"}, [proxy = proxy, row](const QString& choice, auto*) {
            if (choice == "确定")
                proxy->deleteViewModelAtIndexPath({0, int(proxy->cellViewModels.indexOf(row))});
        });
}

#include "moc_ExampleListController.cpp"
