/*
 * Puts the search pages into the states that are to be drawn, without checking anything. Each stop
 * signs in and opens its page by address, and each draw() takes the page as the steps before have
 * left it, so their order matters.
 */
#include "tests/app/support/Tour.h"

#include "app/Services/Search/SaveSearchRecord.h"
#include "platform/ui/UITextField.h"
#include "standin/users/People.h"

TOUR_STOP(SearchController) {
    signInAs(standin::People::lin);
    // Fills the history beforehand, so that the first picture has words to show.
    SaveSearchRecord::updateRecord({"朝花夕拾", "唐诗", "海底两万里"});
    open("sb://Home/SearchController", {{"enterFrom", 0}});
    draw();
    type("古");
    draw("suggestions");
    tap("搜索类型");
    draw("kinds");
}

TOUR_STOP(SearchSwapController) {
    const auto search = [](const QString& word) {
        type(&first<UITextField>(), word);
        press(Qt::Key_Return);
        settle();
    };
    signInAs(standin::People::lin);
    open("sb://Home/SearchController", {{"enterFrom", 0}});
    search("鲁迅");
    draw();
    search("经典");
    tap("价格排序");
    draw("sorted");
    search("庄子");
    draw("promotion");
    search("红楼");
    // These kinds keep the word 红楼 from the search above, while the two in the next loop get a
    // word of their own after the choice.
    for (const auto& [kind, name] : {std::pair{"纸书", "paper"}, {"文章", "articles"}, {"书吧", "bars"}}) {
        tap("搜索类型");
        tap(the(kind).at(0));
        draw(name);
    }
    for (const auto& [kind, name] : {std::pair{"频道", "channels"}, {"VIP", "vip"}}) {
        tap("搜索类型");
        tap(kind);
        search("书");
        draw(name);
    }
    search("量子力学");
    draw("nothing");
}

TOUR_STOP(MoreSearchResultController) {
    signInAs(standin::People::lin);
    open("sb://Home/MoreSearchResultController",
         {{"moreSearch", 6}, {"searchWord", "鲁迅"}, {"enterFrom", 0}});
    draw();
}
