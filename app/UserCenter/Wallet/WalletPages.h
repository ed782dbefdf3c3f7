#pragma once

// Push the wallet's pages. Points and cards need an account: a guest gets the login page.
namespace WalletPages {
void openBells(bool showsSilver = false);
void openPoints();
void openCardsAndTickets();
void openRecharge(); // with all options
}
