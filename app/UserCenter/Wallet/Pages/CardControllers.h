/*
 * Joins the activation form to the two lists it adds to. Each list page loads its own kind through
 * a shared sort of business and opens the form from the right navigation item with that same kind.
 * The form has to end in exactly one way for whoever waits: activated completes after success, or
 * is cancelled when the form goes.
 */
#pragma once

#include "app/Links/UserPages.h"
#include "app/UserCenter/Wallet/Pages/ZQMyCardAndTicketBusiness.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UITextField.h"

// sb://UserCenter_Manage/ZQTicketAndCardActiveController: adds a card or a ticket by its number and password.
class ZQTicketAndCardActiveController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(int, activeType) // a CardKind
    FIELD(AsyncTask<>, activated)
    FIELD(Ref<UITextField>, txtCardNum)
    FIELD(Ref<UITextField>, txtPwd)
public:
    ~ZQTicketAndCardActiveController() override { activated.cancel(); } // nobody waits for what was given up
    Schemes schemes() const override;
    void buildUI() override;
    Q_SLOT void editPassword() { txtPwd->becomeFirstResponder(); }
    Q_SLOT void submit();

private:
    // Separate from the business of the list pages, so an activation here doesn't touch their rows
    // or total.
    const Ref<ZQMyCardAndTicketBusiness> cards = make<ZQMyCardAndTicketBusiness>();
};

// What the two tabs of cards and tickets share.
class CardListController : public WalletListController {
    Q_OBJECT
public:
    // Set this early because WalletListController::buildData connects to the business.
    CardListController() { business = cards; }
    ZQPromptMetadata promptMetadataForError(int code) override;

protected:
    void openActivation(int kind);

    // Each page has its own instance, so the totals of cards and tickets don't overwrite each
    // other.
    const Ref<ZQMyCardAndTicketBusiness> cards = make<ZQMyCardAndTicketBusiness>();
};

// sb://UserCenter_Manage/ZQMyGiftCardController
class ZQMyGiftCardController : public CardListController {
    Q_OBJECT
public:
    void loadData(const QVariant&) override { showLoading(cards->loadMyGiftCard()); }
    QString totalCountName() override { return "礼品卡余额"; }
    // The kind has to match the loader above, or the reload would not show what was added.
    void clickRightNavigationItem() override { openActivation(CardKind::GiftCard); }
};

// sb://UserCenter_Manage/ZQMyGiftTicketController
class ZQMyGiftTicketController : public CardListController {
    Q_OBJECT
public:
    void loadData(const QVariant&) override { showLoading(cards->loadMyGiftTicket()); }
    QString totalCountName() override { return "礼券余额"; }
    void clickRightNavigationItem() override { openActivation(CardKind::Ticket); }
};
