/*
 * Fills the world with twelve readers and with who follows whom. The table of people is the one
 * source: the seed takes the profiles from it, and credentialsOf derives account and password from
 * the login, so that the seed and other callers arrive at the same pair. The follows are rows
 * between the same ids and come after the users.
 */
#include "standin/users/People.h"

#include "standin/Topic.h"
#include "standin/users/Sessions.h"

namespace standin {
namespace {
struct Person {
    // The rows below are filled in by position, so a new member must go into all of them at the
    // same place.
    qint64 id;
    const char* login;
    const char* name;
    int gender;
    const char* honor;
    int barOwnerLevel, channelOwner;
    const char* introduction;
};

const Person people[] = {
    {People::lin, "lin", "林晚晴", 1, "书香门第", 0, 0, "白天上班，晚上读小说。书签比书还多。"},
    {People::zhou, "zhou", "周远山", 0, "", 0, 0, "读史使人明智，我还在路上。"},
    {People::shen, "shen", "沈书瑶", 1, "红学达人", 4, 1, "《红楼梦》读到第九遍，每一遍都是新书。"},
    {People::gu, "gu", "顾南舟", 0, "推理达人", 3, 0, "只剧透一件事：凶手不是我。"},
    {People::su, "su", "苏小满", 1, "", 0, 0, "大二在读，追更是每天的头等大事。"},
    {People::chen, "chen", "陈砚秋", 0, "国学先生", 5, 1, "教了四十年语文，退休后接着给自己上课。"},
    {People::ye, "ye", "叶知秋", 1, "诗词达人", 0, 0, "一日一首诗，一叶一个秋。"},
    {People::lu, "lu", "陆星河", 0, "", 0, 0, "写代码，看星星，想去海底两万里。"},
    {People::tang, "tang", "唐果果", 1, "", 0, 0, "每晚给女儿读二十分钟，先睡着的总是我。"},
    {People::han, "han", "韩牧野", 0, "行者", 0, 0, "背包里永远有一本没读完的书。"},
    {People::jiang, "jiang", "江月白", 1, "荐书人", 0, 1, "图书编辑。把好书递到对的人手里。"},
    {People::xu, "xu", "许一诺", 0, "", 0, 0, "新来的，今年想读完十二本书。"}};
}

Credentials credentialsOf(qint64 id) {
    // The found entry is used at once, without a check for the end, so the id must be one from the
    // table.
    const QString login = std::ranges::find(people, id, &Person::id)->login;
    return {login + "@velmora.example", login + "-reads-books"};
}

STANDIN_SEED(users) {
    for (const Person& person : people) {
        const Credentials credentials = credentialsOf(person.id);
        // Read from left to right, this is the remainder times 90: an id of 10 would give 3, so
        // 400 + 270 = 670 days. The results lie between 400 and 940, with xu as the one newcomer.
        const qint64 daysHere = person.id == People::xu ? 4 : 400 + person.id % 7 * 90;
        // The avatar's address is made from the login and so leads to the portrait of that name.
        // createBar follows from barOwnerLevel and holds here for shen, gu and chen, the ones with
        // a level above 0.
        world.insert("users", {{"id", person.id},
                               {"account", credentials.account},
                               {"password", passwordDigest(credentials.password, person.id)},
                               {"nickName", person.name},
                               {"avatar", served(QString("/avatars/%1.png").arg(person.login))},
                               {"gender", person.gender},
                               {"introduction", person.introduction},
                               {"honor", person.honor},
                               {"barOwnerLevel", person.barOwnerLevel},
                               {"channelOwner", person.channelOwner},
                               {"createBar", person.barOwnerLevel > 0},
                               {"created", world.daysAgo(daysHere)}});
    }
}

STANDIN_SEED(follows, users) {
    using namespace People;
    // The key follows the people in its list, in that direction alone; lin and shen follow each
    // other because both have an entry. su, tang and xu follow others but have no followers, which
    // gives the data that case as well.
    const QMap<qint64, QList<qint64>> followed{{lin, {shen, gu, chen, ye, jiang}},
                                               {zhou, {chen, han}},
                                               {shen, {lin, chen, ye}},
                                               {gu, {lu, jiang}},
                                               {su, {lin, shen, gu}},
                                               {chen, {shen, zhou}},
                                               {ye, {lin, chen}},
                                               {lu, {gu, han}},
                                               {tang, {lin, jiang}},
                                               {han, {zhou, lu, ye}},
                                               {jiang, {shen, chen}},
                                               {xu, {lin}}};
    // The date hangs on the one who is followed, 2 to 14 days ago, so all followers of a person
    // share it. An id of 30 would give 2 + 4 = 6 days.
    for (const auto [user, others] : followed.asKeyValueRange())
        for (const qint64 other : others)
            world.insert(
                "follows",
                {{"userId", user}, {"followedId", other}, {"created", world.daysAgo(2 + other % 13)}});
}
}
