/*
 * Declares one page for each list of stored messages. Each page owns its business and also sets it
 * as the base's business, so the base can report errors on it while the page calls the load method
 * of the exact type. The base's reload calls loadMessages, and a row's event reaches either the
 * page's openMessage or its own handleCellEvent.
 */
#pragma once

#include "app/Home/Messages/HomeMessageListController.h"
#include "app/Home/Messages/ZQHomeBellBusiness.h"

// sb://Home/ZQHomeBellViewController: the system messages.
class ZQHomeBellViewController : public HomeMessageListController {
    Q_OBJECT
public:
    // Members are made before this body runs, so the business exists when the base's pointer is
    // set. The base needs it from the first reload on.
    ZQHomeBellViewController() { business = businessBell; }

private:
    void loadMessages() override { businessBell->loadBellData(); }
    // Replaces the base's handling as a whole, so the row's model goes to the jump as it is and
    // openMessage isn't used.
    void handleCellEvent(int number, const QVariant& model, const NSIndexPath& path) override;

    // The same object as the base's business, kept under its own type because loadBellData is
    // unknown to the base.
    const Ref<ZQHomeBellBusiness> businessBell = make<ZQHomeBellBusiness>();
};

// sb://Home/ZQHomeReplyViewController
class ZQHomeReplyViewController : public HomeMessageListController {
    Q_OBJECT
public:
    ZQHomeReplyViewController() { business = businessReply; }

private:
    void loadMessages() override { businessReply->loadReplyData(); }
    void openMessage(const Ref<ZQHomeMsgDBModel>& message) override;

    const Ref<ZQHomeReplyBusiness> businessReply = make<ZQHomeReplyBusiness>();
};

// sb://Home/ZQHomePraiseViewController
class ZQHomePraiseViewController : public HomeMessageListController {
    Q_OBJECT
public:
    ZQHomePraiseViewController() { business = businessPraise; }

private:
    // Must fill the model before it returns, as the base looks for rows straight afterwards.
    void loadMessages() override { businessPraise->loadPraiseData(); }
    void openMessage(const Ref<ZQHomeMsgDBModel>& message) override;

    const Ref<ZQHomePraiseBusiness> businessPraise = make<ZQHomePraiseBusiness>();
};

// sb://Home/ZQHomeBookBarViewController: what is new in the user's bars.
class ZQHomeBookBarViewController : public HomeMessageListController {
    Q_OBJECT
public:
    ZQHomeBookBarViewController() { business = businessBar; }

private:
    void loadMessages() override { businessBar->loadBookBarData(); }
    void openMessage(const Ref<ZQHomeMsgDBModel>& message) override;

    const Ref<ZQHomeBookBarBusiness> businessBar = make<ZQHomeBookBarBusiness>();
};

// sb://Home/ZQHomeZhuigengViewController: new chapters of followed serials.
class ZQHomeZhuigengViewController : public HomeMessageListController {
    Q_OBJECT
public:
    ZQHomeZhuigengViewController() { business = businessFollow; }
    // Overridden for a setting that has to follow the base's own building.
    void buildUI() override;

private:
    void loadMessages() override { businessFollow->loadZhuigengData(); }
    void openMessage(const Ref<ZQHomeMsgDBModel>& message) override;

    const Ref<ZQHomeZhuigengBusiness> businessFollow = make<ZQHomeZhuigengBusiness>();
};

// sb://BookListUpdate/ZQBookListUpdateViewController: new book lists of followed channels.
class ZQBookListUpdateViewController : public HomeMessageListController {
    Q_OBJECT
public:
    ZQBookListUpdateViewController() { business = businessLists; }

private:
    void loadMessages() override { businessLists->loadBookListUpdateData(); }
    // Needed because this list's delete event has a number of its own, not the inherited Delete.
    void handleCellEvent(int number, const QVariant& model, const NSIndexPath& path) override;
    static void openBookList(const ZQHomeMsgDBModel& message);

    const Ref<ZQBookListUpdateBusiness> businessLists = make<ZQBookListUpdateBusiness>();
};
