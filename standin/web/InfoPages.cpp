/*
 * Serves three plain pages beside the store: the rules of points, an invitation to copy, and a
 * recommendation with the three best-selling books of mediaType 2, each wrapped by markup::page.
 */
#include "standin/web/Markup.h"

namespace standin {
STANDIN_PATH(pointsRules, "/touch/special/credits/index.html") {
    return markup::page("积分规则", markup::hero("topic", "积分规则", "多读多写，积分自然来") +
                                        topicFile("web/rules.html"));
}

// Where a shared invitation leads. The friend's application finds the copied words on the pasteboard.
STANDIN_PATH(invitation, "/html/invitation.html") {
    // pubIdNum is read as a number, so the raw text of the parameter doesn't reach the markup.
    return markup::page("好友邀请", QString("<div class=invitation><h1>送你一份读书礼</h1>"
                                            "<p style='user-select: all'>复制这段话，打开应用即可领取。"
                                            "【好友邀请#%1】</p></div>")
                                        .arg(call.number("pubIdNum")));
}

// Only a guest comes with a token.
STANDIN_PATH(recommend, "/block_iPhone_recommend.htm") {
    const QString words = "我在这里读到了很多好书，一起来读吧！";
    // A guest's button leads to the login; the other one hands title and words over to the
    // application.
    const QString button =
        call.has("token")
            ? "<button " + markup::calling("loginApp") + ">登录后推荐给好友</button>"
            : "<button " + markup::calling("recommendation", {{"title", words}}) + ">推荐给好友</button>";
    const Rows books = world.rows("SELECT * FROM books WHERE mediaType = 2 ORDER BY sales DESC LIMIT 3");
    return markup::page(
        "推荐给好友",
        "<div class=invitation>" + markup::bookStack(books) +
            "<h1>好书，值得一起读</h1><p>把读书的快乐告诉朋友<br>一起逛书吧，写书评，定计划</p>" + button +
            "</div>");
}
}
