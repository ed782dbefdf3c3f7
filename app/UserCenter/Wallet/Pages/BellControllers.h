/*
 * Pairs each of the two bell pages with a business of its own. The page makes the business and
 * hands it to the base class in its constructor; loadData then starts the request, and the total
 * reaches the page through the business.
 */
#pragma once

#include "app/UserCenter/Wallet/Pages/WalletListController.h"

class ZQGoldenBellBusiness : public WalletListBusiness {
    Q_OBJECT
public:
    AsyncTask<> loadGoldenBellData();
};

class ZQSilverBellBusiness : public WalletListBusiness {
    Q_OBJECT
public:
    AsyncTask<> loadSilverBellData(); // those that can be spent come first
};

// The balance and the records of one kind of bells.
class BellController : public WalletListController {
    Q_OBJECT
public:
    void buildData() override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    Q_SLOT void topUp();
};

// sb://UserCenter_Manage/ZQGoldenBellController
class ZQGoldenBellController : public BellController {
    Q_OBJECT
public:
    // Done in the constructor because WalletListController::buildData connects to the business.
    // The member below is already made when this body runs.
    ZQGoldenBellController() { business = goldenBellBusiness; }
    // The cursor is ignored, as the whole list comes in one answer.
    void loadData(const QVariant&) override { showLoading(goldenBellBusiness->loadGoldenBellData()); }
    QString totalCountName() override { return "金铃铛余额"; }

private:
    // Keeps the exact type, which business doesn't, so that loadData can call the loader.
    const Ref<ZQGoldenBellBusiness> goldenBellBusiness = make<ZQGoldenBellBusiness>();
};

// sb://UserCenter_Manage/ZQSilverBellController
class ZQSilverBellController : public BellController {
    Q_OBJECT
public:
    ZQSilverBellController() { business = silverBellBusiness; }
    void loadData(const QVariant&) override { showLoading(silverBellBusiness->loadSilverBellData()); }
    QString totalCountName() override { return "银铃铛余额"; }

private:
    const Ref<ZQSilverBellBusiness> silverBellBusiness = make<ZQSilverBellBusiness>();
};
