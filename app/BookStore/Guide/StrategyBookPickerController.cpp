/*
 * Joins the word field and the source switch to the paged search, and reports the chosen book.
 * search() fixes the word, drops the old rows and loads from the start; later pages pass their
 * cursor to loadData, which uses the fixed word and the source selected at that moment. Tapping a
 * row emits the book and leaves the page.
 */
#include "app/BookStore/Guide/StrategyBookPickerController.h"

#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(StrategyBookPickerController)

void StrategyBookPickerController::buildData() {
    business = books;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 84;
}

void StrategyBookPickerController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    const auto font = QVariant::fromValue(UIFont::systemFontOfSize(Look::bodySize));
    sources->titleTextAttributes = {{NSFontAttributeName, font},
                                    {NSForegroundColorAttributeName, Look::secondary()}};
    sources->selectedTitleTextAttributes = {{NSFontAttributeName, font},
                                            {NSForegroundColorAttributeName, Look::accent()}};
    // The order must match the Source enum, because loadData casts the selected index to it: 0 is
    // Shelf, 1 Collection, 2 Store.
    sources->setSectionTitles({"书架", "收藏", "书城"});
    loadData({});
}

void StrategyBookPickerController::search() {
    word = wordField->text().trimmed();
    view()->endEditing();
    proxy->cellViewModels.clear(); // they were another search's
    // The table is told at once, or it would go on showing rows that no longer exist.
    tableView->reloadData();
    loadData({});
}

void StrategyBookPickerController::loadData(const QVariant& cursor) {
    const auto source = StrategyBookPickerBusiness::Source(sources->selectedSegmentIndex());
    showLoading(books->loadBooks(source, word, cursor));
}

ZQPromptMetadata StrategyBookPickerController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    // An empty list without a word invites the user to type one; with a word it says that nothing
    // was found.
    const QString hint = word.isEmpty() ? "输入书名或作者，找到想推荐的书" : "没有找到这本书";
    return {"blank_sousuo", hint};
}

void StrategyBookPickerController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    // The book is handed over before the page is popped, while page and row are both still there.
    emit picked(refIn<StrategySearchBookModel>(row->model));
    ZQRoute::route().popView(this);
}

#include "moc_StrategyBookPickerController.cpp"
