/*
 * Walks a reader through the lists behind the fifth tab and prepares the data those lists will
 * show. The static helpers work on the page at the top of the navigation stack, so a test has to
 * open a list before it reads one. The others send requests to the seller on behalf of a given
 * user, which works before anybody has signed in to the app. What is listed is read from the view
 * models of the table, not from the cells on the screen.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/core/Properties.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

#include <QJsonArray>

namespace People = standin::People;

// Somebody who looks through their own lists.
struct OwnLists : AppTest {
    // An entry of the fifth tab.
    static void enter(const QString& entry) {
        // Set before the tab opens, so the page finds the guide already marked as shown.
        ZQGlobal::setHasShowUserCenterGuide(true);
        tap("我的");
        tap(entry);
    }

    // The list may be the top page itself or the current child of a container with tabs. The cast
    // is to a reference, so a page of another kind throws instead of handing on a null pointer.
    static ZQTableContentWithProxyViewController& list() {
        UIViewController* page = navigation()->topViewController();
        if (const auto* container = qobject_cast<MyReadingListController*>(page))
            page = container->currentViewController();
        return dynamic_cast<ZQTableContentWithProxyViewController&>(*page);
    }
    static QString header() {
        const auto& container = top<MyReadingListController>();
        return container.totalCountNameLabel->text() + container.totalCountLabel->text();
    }
    // Gives one string per row, in the order of the rows, because no row is left out. The size of
    // the result is therefore also the number of rows loaded.
    static QStringList listed(const char* key) {
        QStringList values;
        for (const auto& row : list().proxy->cellViewModels)
            values << valueAtPath(row->model, key).toString();
        return values;
    }
    // Stops after ten scrolls, so a list that keeps promising more can't hang the test.
    static void loadAllPages() {
        for (int page = 0; page < 10 && list().hasMoreData(); page++)
            scrollToEnd();
    }

    // The query has to yield a column called id. All its rows go into one request, joined by
    // commas.
    void collect(qint64 user, const QString& type, const QString& idQuery) {
        QStringList ids;
        for (const standin::Row& row : seller.world().rows(idQuery))
            ids << row.text("id");
        seller.ask("zQReaderStoreUpSave", {{"type", type}, {"targetIds", ids.join(',')}}, user);
    }
    // Notes as a reader sends them; one without words is an underline.
    void writeNotes(qint64 user, qint64 book, const QList<std::pair<QString, QString>>& notes) {
        QJsonArray records;
        // The size is taken before the record is appended, so the first note covers 0 to 9 and the
        // second 50 to 59, and the passages don't overlap.
        for (const auto& [passage, words] : notes)
            records << QJsonObject{{"productId", QString::number(book)},
                                   {"chaptersIndex", 1},
                                   {"characterStartIndex", records.size() * 50},
                                   {"characterEndIndex", records.size() * 50 + 9},
                                   {"callOutInfo", passage},
                                   {"noteInfo", words},
                                   {"status", 1},
                                   {"clientOperateTime", 1700000000.5}};
        // The notes travel as JSON text inside the request, as the marks do, not as a nested
        // array.
        seller.ask("updateBookCloudSyncReadInfo",
                   {{"productId", book},
                    {"versionTime", 0},
                    {"markInfo", "[]"},
                    {"noteInfo", QString(QJsonDocument(records).toJson())}},
                   user);
    }
    // From now on the action answers what it would now, with these changes to the first thing of its list.
    void alterFirst(const QString& action, const QVariantMap& question, qint64 user, const QString& key,
                    const QList<QJsonObject>& changes) {
        // The seller is asked first and its answer is kept apart from the one list. That list then
        // gets one copy of its first entry for each change: two changes make two entries, none
        // makes an empty list.
        StandIn::Reply reply = seller.ask(action, question, user);
        QJsonArray things;
        for (const QJsonObject& change : changes) {
            QJsonObject thing = reply.data.value(key)[0].toObject();
            for (const QString& name : change.keys())
                thing[name] = change[name];
            things << thing;
        }
        reply.data[key] = things;
        seller.setReply(action, reply);
    }
    // Takes what follows the last underscore of the nib's name; a name without an underscore comes
    // back whole.
    static QStringList layoutsOf(const CellViewModels& rows) {
        QStringList names;
        for (const auto& row : rows)
            names << row->nib.section('_', -1);
        return names;
    }
};
