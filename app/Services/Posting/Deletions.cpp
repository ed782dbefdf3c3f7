/*
 * Finds the rows of a list that belong to something just deleted, and lets the caller act on them.
 * Rows are matched by the identity of their deeds object, which the notification carries, so
 * different kinds of records can stand for the same thing.
 */
#include "app/Services/Posting/Deletions.h"

#include "app/ZQ50API/Deeds.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"

namespace {
bool showsDeeds(const Ref<ZQ50TableViewCellViewModel>& row, const QObject* deeds) {
    const QObject* record = row ? objectIn(row->model) : nullptr;
    const auto has = [&](const char* part) { return record && hasProperty(*record, part); };
    // Goes inward one step at a time: an item with a digest that has a review is followed through
    // both, and a record with neither is examined itself.
    for (const char* part : {"digest", "review"}) // of a feed's item, and of a review with its book
        if (has(part)) record = objectIn(record->property(part));
    return has("deeds") && objectIn(record->property("deeds")) == deeds;
}
}

void onDeletion(ZQ50TableViewProxy& list, const std::function<void(int row)>& act) {
    NotificationCenter::shared().addObserver(
        &list, DeletionNotification, [&list, act](const Notification& news) {
            // Runs from the last row to the first, because act may remove the row: taking out row
            // 5 leaves rows 0 to 4 where they were. Should act shorten the list further, value()
            // gives null, which matches nothing.
            for (int row = int(list.cellViewModels.size()) - 1; row >= 0; --row)
                if (showsDeeds(list.cellViewModels.value(row), news.object)) act(row);
        });
}

void dropDeleted(ZQTableContentWithProxyViewController& page) {
    onDeletion(*page.proxy, [&page](int row) {
        page.proxy->deleteViewModelAtIndexPath({0, row});
        if (page.proxy->cellViewModels.isEmpty()) page.loadData({});
    });
}
