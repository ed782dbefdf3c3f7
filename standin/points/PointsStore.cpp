/*
 * Sells goods for points. The seed fills pointsGoods, getGoodsList shows it, and integralBuyGoods
 * checks the price and the balance, takes the points and leaves the delivery to handOverGoods,
 * which turns the goods into bells, days of membership or a coupon.
 */
#include "standin/Topic.h"
#include "standin/wallet/Wallet.h"

// What points can buy. `amount` is in silver bells, in days of membership, or in fen of a coupon.
namespace standin {
STANDIN_TABLE(pointsGoods, "id INTEGER PRIMARY KEY, kind TEXT, amount INTEGER, name TEXT, remark TEXT, "
                           "price INTEGER, created INTEGER")

STANDIN_SEED(pointsGoods, users) {
    const struct {
        const char* kind;
        int amount;
        const char *name, *remark;
        int price;
    } seeded[] = {
        {"bells", 50, "50银铃铛", "可购买电子书", 100},
        {"bells", 200, "200银铃铛", "可购买电子书", 360},
        {"vip", 3, "3天VIP", "会员图书随心读", 200},
        {"vip", 30, "30天VIP", "会员图书随心读", 1500},
        {"coupon", 500, "5元礼券", "纸书满25元可用", 300},
        {"coupon", 1000, "10元礼券", "纸书满50元可用", 550},
        {"coupon", 2000, "20元礼券", "纸书满100元可用", 1000},
    };
    // Raised before each use, so the ids run from 8101 to 8107 in the order above, which is also
    // the order of the list. Goods put in between would shift the ids after them.
    qint64 id = 8100;
    for (const auto& goods : seeded)
        world.insert("pointsGoods", {{"id", ++id},
                                     {"kind", goods.kind},
                                     {"amount", goods.amount},
                                     {"name", goods.name},
                                     {"remark", goods.remark},
                                     {"price", goods.price}});
}

namespace {
constexpr int tooFewPointsForGoods = 34001;
// Both the validity shown for all goods and the real deadline of a coupon.
constexpr int daysOfCoupon = 30;

// The code joins kind and amount, such as "vip30", while the icon goes by kind alone, so a new
// kind needs its own picture.
QJsonObject goodsJson(const Row& goods) {
    return {{"goodsId", goods.text("id")},
            {"goodsName", goods["name"]},
            {"goodsIcon", served("/points/" + goods.text("kind") + ".svg")},
            {"goodsCode", goods.text("kind") + goods.text("amount")},
            {"goodsIntegralValue", goods.text("price")},
            {"goodsSort", goods["id"]},
            {"goodsValidityDay", daysOfCoupon},
            {"putawayDate", goods["created"]},
            {"goodsBusiness", goods["kind"]},
            {"promotionTag", ""},
            {"goodsRemark", goods["remark"]},
            {"bellActivityCode", ""}};
}

// Takes no points itself; the caller must have done so.
void handOverGoods(World& world, qint64 user, const Row& goods) {
    constexpr qint64 day = 24 * 3600 * 1000;
    const qint64 amount = goods.number("amount");
    if (goods.text("kind") == "bells") {
        giveBells(world, user, Bell::Silver, amount, "积分兑换");
    } else if (goods.text("kind") == "vip") {
        // A membership still running is lengthened from its end, one that has run out from now: 5
        // days left and 3 bought make 8.
        const qint64 ends = world.number("SELECT ends FROM vipGifts WHERE userId = ?", {user});
        world.replace("vipGifts", {{"userId", user}, {"ends", std::max(ends, world.now()) + amount * day}});
    } else {
        // Any kind other than the two above ends here. The least order is five times the amount:
        // 500 fen need an order of 2500, the 25元 of the remark.
        world.insert("coupons", {{"userId", user},
                                 {"name", goods.text("name")},
                                 {"amount", amount},
                                 {"leastOrder", 5 * amount},
                                 {"deadline", world.inDays(daysOfCoupon)}});
    }
}
}

STANDIN_ACTION(getGoodsList) {
    return {{"goodsList", call.list(world.rows("SELECT * FROM pointsGoods ORDER BY id"), goodsJson)}};
}

STANDIN_ACTION(integralBuyGoods) {
    const qint64 user = call.member();
    const Row goods = call.row("pointsGoods", "goodId");
    const qint64 price = goods.number("price");
    // Has to precede the checks, since the points spent the first time may leave too few for a
    // second.
    if (call.isRevision()) return {}; // it was exchanged, at the price of then
    // Without a price from the phone, the present one is compared with itself and passes.
    refuseOtherPrice(call.number("price", price), price);
    if (pointsOf(world, user) < price) refuse(tooFewPointsForGoods, "积分不足");
    takePoints(world, user, price, "兑换" + goods.text("name"));
    // Must follow takePoints directly, as the user's newest record is taken to be that of this
    // purchase.
    call.made = {"pointRecords", world.number("SELECT max(id) FROM pointRecords WHERE userId = ?", {user})};
    handOverGoods(world, user, goods);
    return {};
}
}
