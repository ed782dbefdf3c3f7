#include "standin/Topic.h"

namespace standin {
// `content` is plain text, `pictures` are addresses joined with ",". The columns from `shareSourceId` on tell
// what a post shares, those from `deadline` on are a vote's.
STANDIN_TABLE(posts, "id INTEGER PRIMARY KEY, barId INTEGER, userId INTEGER, type INTEGER DEFAULT 33, "
                     "title TEXT DEFAULT '', content TEXT DEFAULT '', pictures TEXT DEFAULT '', "
                     "isTop INTEGER DEFAULT 0, isWonderful INTEGER DEFAULT 0, isResolve INTEGER DEFAULT 0, "
                     "browseCount INTEGER DEFAULT 0, created INTEGER, changed INTEGER, "
                     "shareSourceId TEXT, saleId INTEGER, bookType INTEGER, sourceChannelId INTEGER, "
                     "targetSource INTEGER, specialTopicName TEXT, specialTopicUrl TEXT, "
                     "deadline INTEGER DEFAULT 0, isAnonymous INTEGER DEFAULT 0, "
                     "maxSelectionCount INTEGER DEFAULT 0, voteArticleType INTEGER DEFAULT 0")
}
