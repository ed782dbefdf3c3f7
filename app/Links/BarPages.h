#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/AsyncTask.h"
#include "platform/ui/UIViewController.h"

class PlanDetail;

// From where a bar's page is opened, and what for: its parameter "comeFromWhere".
enum class BarEntry {
    Elsewhere = 0,
    Square = 1,
    MyBars = 4,
    ReaderToPublish = 5,
    ReaderToRead = 6,
    JustCreated = 7,
    BookPage = 12,
    BookPageToPost = 13,
    BookPageToVote = 14,
};

// A bar by its own id or that of its book.
struct BarLink {
    QString barId = {};
    QString bookId = {};
    QString name = {}; // shows until the bar has loaded
    BarEntry from = BarEntry::Elsewhere;
};
void openBarPage(const BarLink& bar);

void openBarSquare();
void openMoreBarsPage(qint64 moduleId, const QString& title = "", qint64 cellType = 0); // all of a module
void openMembersPage(const QString& barId);
void openBarCreation(const QString& bookId = {});
// The user's bars, of which one gets an activity on the plan; without one it is chosen later.
void openBarsForActivity(const Ref<PlanDetail>& plan = nullptr);

// From where a post's page is opened: its parameter "comeFromWhere". It offers no way back to there.
namespace PostOrigin {
enum { Elsewhere, HotPosts = 2, Bar = 3, Plan = 16 };
}

struct PostLink {
    qint64 id = 0;
    qint64 kind = 0; // a BarPostListModel::Kind; the page asks for it unless told
    int from = PostOrigin::Elsewhere;
};
void openPostPage(const PostLink& post);

// Open the page that writes something for the bar. The tasks end when it is published.
AsyncTask<> writePost(const QString& barId, const QString& bookId = {}); // with a book it also rates that
AsyncTask<> writeVote(const QString& barId);
void writeActivity(const QString& barId); // the bar's page is the one below
void writeActivityAndOpenBar(const QString& barId, const Ref<PlanDetail>& plan = nullptr);

// Makes what is shared, a ShareInfo, a post of the bar that is picked there. The origin has "title" and
// "summary" as they were before they were composed. Not shown yet.
Ref<UIViewController> pageToShareToBars(const Ref<Object>& shared, const QVariantMap& origin);
