/*
 * Registers the controller class of the wallet's menu.
 */
#include "app/UserCenter/Wallet/Pages/ZQMyWalletViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQMyWalletViewController)

#include "moc_ZQMyWalletViewController.cpp"
