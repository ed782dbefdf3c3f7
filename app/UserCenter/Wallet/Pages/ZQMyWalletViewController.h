#pragma once

#include "app/UserCenter/Wallet/WalletPages.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// sb://UserCenter_Manage/ZQMyWalletViewController: the wallet's menu.
class ZQMyWalletViewController : public ZQViewController {
    Q_OBJECT
public:
    Q_SLOT void openBells() { WalletPages::openBells(); }
    Q_SLOT void openPoints() { WalletPages::openPoints(); }
    Q_SLOT void openCardsAndTickets() { WalletPages::openCardsAndTickets(); }
};
