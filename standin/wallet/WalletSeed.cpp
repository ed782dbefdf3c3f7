/*
 * Gives each person of the seed a past in the wallet: a gift of silver, a purchase of gold and a
 * run of rewarded deeds. It inserts the records directly, with dates in the past, which giveBells
 * and reward have no parameter for. As reward is passed over, the experience in `users` has to be
 * summed up at the end.
 */
#include "standin/Topic.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"

namespace standin {
namespace {
struct Past {
    qint64 person;
    qint64 gold, silver;
    int deeds; // that were rewarded
};

struct Deed {
    const char* reason;
    int experience, points;
};

const Past pasts[] = {
    {People::lin, 6800, 1200, 34}, {People::zhou, 600, 150, 12},   {People::shen, 9800, 2400, 48},
    {People::gu, 3000, 800, 40},   {People::su, 600, 460, 16},     {People::chen, 5000, 3000, 56},
    {People::ye, 1800, 300, 22},   {People::lu, 2500, 500, 19},    {People::tang, 1200, 600, 14},
    {People::han, 3000, 200, 26},  {People::jiang, 6800, 900, 44}, {People::xu, 0, 100, 1}};

const Deed deeds[] = {{"每日签到", 5, 5}, {"阅读满一小时", 20, 10}, {"发表评论", 5, 2},
                      {"每日签到", 5, 5}, {"读完一本书", 60, 30},   {"发表贴子", 15, 10},
                      {"分享好书", 10, 5}};
}

STANDIN_SEED(wallet, users) {
    for (const Past& past : pasts) {
        const auto add = [&](const QString& table, double daysAgo, QVariantMap columns) {
            columns.insert({{"userId", past.person}, {"created", world.daysAgo(daysAgo)}});
            // Leaves out zeros, as record does: People::xu has no gold.
            if (columns["amount"].toLongLong()) world.insert(table, columns);
        };
        add("bellRecords", past.deeds + 1,
            {{"kind", int(Bell::Silver)}, {"amount", past.silver}, {"reason", "新人礼包"}});
        add("bellRecords", past.deeds / 2.0,
            {{"kind", int(Bell::Gold)}, {"amount", past.gold}, {"reason", "充值"}});
        for (int left = past.deeds; left > 0; --left) {
            // The id shifts the start, so neighbouring ids begin with different deeds: 34 left for
            // 1001 gives 1035 % 7 = 6, the last one.
            const Deed& deed = deeds[(left + past.person) % std::size(deeds)];
            // Runs from the oldest to the newest: 34 left is 39.42 days ago, 1 left is 2.13.
            const double daysAgo = 1 + left * 1.13;
            add("pointRecords", daysAgo, {{"amount", deed.points}, {"reason", deed.reason}});
            add("experienceRecords", daysAgo, {{"amount", deed.experience}, {"reason", deed.reason}});
        }
    }
    // total() gives 0 for a user without records, where sum() would give null.
    world.run("UPDATE users SET experience = (SELECT total(amount) FROM experienceRecords WHERE userId = "
              "users.id)");
}
}
