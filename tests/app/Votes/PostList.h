/*
 * Lets tests put chosen post rows on screen without the pages that usually hold them.
 */
#pragma once

#include "app/Shared/Posts/PostRows.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "standin/StandIn.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

// Rows in a table of their own.
struct PostList : AppTest {
    Ref<BarPostListModel> post(qint64 id);
    Ref<BarPostListModel> activityPost(qint64 completion);

    void show(const CellViewModels& rows);

    // Set by show(), so it can't be used before; it gives access to the row models and their
    // heights.
    Ref<ZQ50TableViewProxy> proxy;
};
