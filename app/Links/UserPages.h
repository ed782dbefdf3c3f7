#pragma once

#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/AsyncTask.h"

// The user, other readers, and what the user has. The lists of MyLists.h stand there.

// Somebody else's page; nothing happens for the user's own id.
void openPersonalPage(const QString& pubId);

// A reader whom one writes to.
struct ChatLink {
    QString account = {};
    QString name = {};
    QString picture = {};
    QString pubId = {};
    qint64 ownsChannel = 0;
};
void openChatPage(const ChatLink& partner);
void openFriendsPage();
// Sends what is shared, a ShareInfo, to the friend who is picked there. Not shown yet.
Ref<UIViewController> pageToShareWithFriends(const Ref<Object>& shared);
void openNearbyPage();
void openShakePage();
void openNoticesPage();
void openBarUpdatesPage(); // what is new in the user's bars
void openCommunityPage();  // the recommended feed, and that of those whom the user follows
void openSubHomePage();    // modules that the server composes
void openWalletPage();     // the menu of bells, points, cards and tickets

void openDailySignIn();
void openInvitationPage(); // rewards for those who bring others
void openGradePage();
void openFeedbackPage();
void openSettingsPage();

void openVipPurchase(const QString& referer = {}); // whence, as the server counts it

// Adds a card or a ticket by its number and password. The task ends when that has succeeded.
namespace CardKind {
enum { Ticket, GiftCard };
}
AsyncTask<> activateCard(int kind);

void openRechargePage(); // with all options

// What is to be paid for, and what is missing; smaller options are not shown.
struct MissingBells {
    qint64 missing = 0;
    bool inGold = false; // silver bells won't do
    QVariantList books = {};
    qint64 saving = 0;
    qint64 total = 0; // without the saving
};
void openRechargeFor(const MissingBells& bells);
// Over a page, such as a reader, that stays below it. It has all options when it isn't known what is missing.
void presentRechargePage(UIViewController* page, const MissingBells& bells = {});
