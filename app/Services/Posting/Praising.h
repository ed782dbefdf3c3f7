#pragma once

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Deeds.h"

// "经验+5，积分+2", without what is 0.
QString gainsText(const QString& experience, const QString& integral);

// Praises a post or an article. That shows at once, unless the server refuses it, and the user is told what
// it has earned or why not. A guest gets the login page. Answers whether there is a new praise to celebrate.
bool sendPraise(const Ref<Deeds>& deeds, TargetSource::Kind targetSource = TargetSource::Post,
                bool isAnonymous = false);
