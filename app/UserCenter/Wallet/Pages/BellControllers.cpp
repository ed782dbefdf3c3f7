/*
 * Loads the records and the balance of golden and silver bells, and sets up what their two pages
 * share. Each loader hands loadPage a function that stores the total and turns the answer's
 * records into rows. The pages load again when the bells are reported to have changed.
 */
#include "app/UserCenter/Wallet/Pages/BellControllers.h"

#include "app/Links/UserPages.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Wallet/Account.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQGoldenBellController)
REGISTER_CLASS(ZQSilverBellController)

namespace {
// A template because golden and silver records are of different types; only the name of the cell
// differs otherwise.
template <typename Records>
ListPart bellRows(const Records& records, const QString& cell) {
    CellViewModels rows;
    for (const auto& record : records)
        rows << ZQ50TableViewCellViewModel::modelWithNib(cell, record);
    return ListPart::byNumber(rows, false);
}
}

AsyncTask<> ZQGoldenBellBusiness::loadGoldenBellData() {
    return loadPage({}, ZQ50API::fetchGoldenBellInfo(), [this](const auto& answer) {
        setTotal(answer->bellModel->accountTotal);
        return bellRows(answer->bellModel->bellDetailArray, "ZQGoldenBellCell");
    });
}

AsyncTask<> ZQSilverBellBusiness::loadSilverBellData() {
    return loadPage({}, ZQ50API::fetchSilverBellInfo(), [this](const auto& answer) {
        setTotal(answer->bellModel->accountTotal);
        // A copy, so that sorting leaves the answer's own list as it came.
        auto records = answer->bellModel->bellDetailArray;
        // Stable, so records of one kind keep the server's order: kinds 1, 0, 1 become 0, 1, 1
        // with the two 1s unswapped. Spendable bells lead only while their kind has the lowest
        // value.
        std::ranges::stable_sort(records, {}, [](const auto& record) { return record->kind(); });
        return bellRows(records, "ZQSilverBellCell");
    });
}

void BellController::buildData() {
    WalletListController::buildData();
    ADoffsetY = 50; // the button
    promptEdgeInsets.setBottom(ADoffsetY);
    // loadData is virtual, so this runs the loader of the golden or the silver page.
    NotificationCenter::shared().addObserver(this, refreshBellsNotification,
                                             [this](const Notification&) { loadData({}); });
}

ZQPromptMetadata BellController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_wodeqianbao_lingdang", "有铃铛才是硬道理~"};
}

void BellController::topUp() { openRechargePage(); }

#include "moc_BellControllers.cpp"
