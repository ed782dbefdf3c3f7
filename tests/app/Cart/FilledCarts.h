#pragma once

#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/carts/Carts.h"
#include "standin/users/People.h"

// From the top: 红楼梦 for 39.60, 史记 for 99.60 with a choice of gifts, and two of 论语 for 19.10.
inline void fillPaperCart(standin::World& world, qint64 user = standin::People::xu) {
    if (!standin::itemsInCart(world, standin::Cart::paper, user).isEmpty()) return;
    const std::pair<qint64, int> items[] = {{2000000001, 1}, {2000000009, 1}, {2000000005, 2}};
    double age = 0;
    for (const auto& [book, count] : items)
        world.update("cartItems", standin::putIntoCart(world, standin::Cart::paper, user, book, count),
                     {{"created", world.hoursAgo(++age)}});
}

// 西游记 for 499 bells; and, counting towards the spend threshold, 白鲸 for 899 and 基督山伯爵 for 1599.
inline void fillEBookCart(standin::World& world, qint64 user = standin::People::xu) {
    for (const char* title : {"西游记", "白鲸", "基督山伯爵"})
        standin::putIntoCart(world, standin::Cart::ebooks, user, standin::bookTitled(world, title));
}
