/*
 * Holds three slots, each of which hands its call over to MyLists; the page itself keeps no state.
 */
#pragma once

#include "app/Links/MyLists.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// sb://UserCenter_Manage/ZQMyWalletViewController: the wallet's menu.
class ZQMyWalletViewController : public ZQViewController {
    Q_OBJECT
public:
    Q_SLOT void openBells() { MyLists::openBells(); }
    Q_SLOT void openPoints() { MyLists::openPoints(); }
    Q_SLOT void openCardsAndTickets() { MyLists::openCardsAndTickets(); }
};
