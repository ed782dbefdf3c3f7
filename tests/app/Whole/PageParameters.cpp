#include "tests/app/Whole/PageParameters.h"

#include "app/Cart/AddressBook/AddressManagerBusiness.h"
#include "app/Cart/Order/OrderBusiness.h"
#include "app/ReadingPlan/Detail/ReadPlanDetailBusiness.h"
#include "app/Services/Search/SearchKinds.h"
#include "app/Shelf/Groups/ShelfArrangement.h"
#include "app/ZQ50API/Cart/PaperCart.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/core/Command.h"
#include "standin/activities/Activities.h"
#include "standin/bars/Bars.h"
#include "standin/channels/Channels.h"
#include "standin/plans/Plans.h"
#include "standin/posts/Posts.h"
#include "standin/users/Users.h"
#include "tests/app/Cart/FilledCarts.h"
#include "tests/app/support/AppTest.h"

using namespace standin;

// The values are read once, here, and don't follow later changes of the world. A key with a scene
// before the dot wins over the bare name: "mediaDigestID" is Posts::discussed, but for
// WordVotePostDetailController it is Posts::wordVote. A new page that needs another value gets
// such a key, so the others keep theirs.
PageParameters::PageParameters(StandIn& seller) : seller(seller) {
    World& world = seller.world();
    const qint64 training = trainingOfBook(Books::tangPoems);
    simple = {
        {"saleOrProductID", Books::journeyWest},
        {"mediaID", Books::journeyWest},
        {"mediaId", Books::tangPoems},
        {"bookID", Books::journeyWest},
        {"bookType", int(standin::MediaType::EBook)},
        {"productID", Books::redChamber},
        {"recommendText", "一部讲取经路上的书。"},
        {"catalog", "第一回 灵根育孕源流出\n第二回 悟彻菩提真妙理"},
        {"totalCount", 100},
        {"current", 0},

        {"channelID", Channels::classics},
        {"cId", Channels::classics},
        {"channelCode", "all_pd_tj"},
        {"bookListID", world.number("SELECT min(id) FROM bookLists")},
        {"booklistColumnCode", "featuredBookLists"},
        {"targetSource", 2000},

        {"barID", Bars::redChamber},
        {"barModuleId", Bars::popularModule},
        {"contentId", Posts::discussed},
        {"digestId", Posts::discussed},
        {"mediaDigestID", Posts::discussed},
        {"VotedPeopleListController.mediaDigestID", Posts::wordVote},
        {"WordVotePostDetailController.mediaDigestID", Posts::wordVote},
        {"ImageVotePostDetailController.mediaDigestID", Posts::imageVote},
        {"ReadingActivityDetailController.mediaDigestID", Activities::poems},
        {"activityId", activityOfPost(world, Activities::oldHomes).number("id")},
        {"ReadActivityFinishViewController.planId", Plans::oldHomes},
        {"ReadActivityRankViewController.planId", Plans::oldHomes},

        {"userPubId", People::shen},
        {"userPubID", People::shen},
        {"imAccount", imAccountOf(People::shen)},
        {"nickName", "沈书瑶"},

        {"planId", Plans::poems},
        {"planName", "每天读一点古诗词"},
        {"planCount", 3},
        {"processId", runOf(world, People::lin, Plans::oldHomes).number("id")},
        {"ReadPlanPlanFinishCelebrateController.planId", Plans::oldHomes},
        {"tagId", Plans::poetryTag},
        {"tagName", "诗词歌赋"},
        {"trainingId", training},
        {"trainId", training},
        {"trainName", "唐诗三百首"},
        {"coverPic", "/covers/1900000008"},
        {"lastSynDate", 0},
        {"timeCost", 1'500'000},
        {"readWordCount", 5200},
        {"totalFinishRate", 0.4},
        {"todayFinishRate", 1.0},
        {"indexForDataArr", 0},
        {"sourceType", 0},
        {"fromType", 0},

        {"cartID", cartIdOf(Cart::paper, People::lin)},
        {"orderID", world.number("SELECT min(id) FROM orders WHERE userId = ?", {People::lin})},
        {"defaultAddress", false},
        {"parentID", "9000"},
        {"componentLevel", 0},
        {"componentMaxLabel", 3},

        {"enterFrom", 0},
        {"moreSearch", int(SearchKind::OwnBooks)},
        {"searchWord", "红楼梦"},
        {"type", 0},
        {"text", "一起来读吧"},
        {"bGenerateLongWeibo", false},
        {"pageURL", "store/featured.html"},

        {"mediaPacketId", 7001},
        {"boughtId", Books::redChamber},
        {"saleId", Books::journeyWest},
        {"title", "系统消息"},
        {"content", "欢迎回来，今天也读几页吧。"},
        {"time", world.now()},
        {"result", QVariantMap{{"type", "send_silver_bell"}, {"message", "领取成功"}, {"code", 0}}},
    };
}

// Answers in one of three ways: a fixed list for one scene, the declared parameters for a Routable
// page, and for any other page its properties filled in place plus the whole of the plain values.
// The page is therefore changed only in the last case.
QVariantMap PageParameters::of(const QString& scene, Object& page) {
    if (scene == "EbookOrderItemsController")
        return {{"array",
                 QVariantList{QVariant::fromValue(NSDictionaryObject::objectWithNSDictionary(
                     {{"title", "西游记"}, {"author", "吴承恩"}, {"priceValue", 499}, {"imageURL", ""}}))}}};
    const auto* routable = dynamic_cast<const Routable*>(&page);
    if (!routable) {
        fill(scene, page);
        return simple;
    }
    QVariantMap parameters;
    const Schemes schemes = routable->schemes();
    for (const auto& [name, scheme] : schemes.asKeyValueRange()) {
        const QVariant value = find(scene, name, scheme);
        // A parameter without a value is left out, not passed as an empty one, so the page meets
        // the same absence as with a link that lacks it.
        if (value.isValid()) parameters[name] = value;
    }
    return parameters;
}

// As the opener of a page does that no link opens.
void PageParameters::fill(const QString& scene, Object& page) {
    const QMetaObject& type = *page.metaObject();
    // Qt numbers inherited properties first, so starting at the count of ZQViewController skips
    // its own and those of its bases. Only what the page's class and those between add is filled.
    for (int index = ZQViewController::staticMetaObject.propertyCount(); index < type.propertyCount();
         ++index) {
        const QString name = type.property(index).name();
        if (name == "current") continue; // a pager's page
        // The innermost type name: "Ref<PlanDetail>" gives "PlanDetail", a list of such references
        // gives the same, and "QString" stays as it is. made() compares with these bare names.
        const QString record = QString(type.property(index).typeName()).section('<', -1).remove('>');
        const QVariant known = simple.value(scene + '.' + name, simple.value(name));
        // A known value goes first; made() is asked only without one, because it may place an
        // order or join a plan. A property that neither knows keeps what the page gave it.
        if (const QVariant value = known.isValid() ? known : made(name, record); value.isValid())
            page.setValueForKey(value, name);
    }
}

QVariant PageParameters::find(const QString& scene, const QString& name, const Scheme& scheme) {
    const QVariant known = simple.value(scene + '.' + name, simple.value(name));
    // The value is tried as it is and then as text, so that one number in the table serves both
    // kinds of scheme. If the scheme accepts neither, the search goes on as if nothing were known.
    for (const QVariant& value : {known, QVariant(known.toString())})
        if (known.isValid() && scheme.accepts(value)) return value;
    // An optional parameter that isn't known is normally left out, as a link might do. Those of
    // the checkout are made even when optional.
    const bool isOfCheckout = scheme.paramClass == "OrderBusiness" || scheme.paramClass == "OrderList";
    return scheme.optional && !isOfCheckout ? QVariant() : made(name, scheme.paramClass);
}

// Goes by the name or by the type, and the first match counts. An invalid QVariant at the end
// means that nothing fits, and the callers then leave the parameter or property alone.
QVariant PageParameters::made(const QString& name, const QString& type) {
    // Without its first letter the ending fits both "command" and "finishCommand". The command
    // does nothing when run.
    if (name.endsWith("ommand"))
        return QVariant::fromValue(Command::withBlock(nullptr, [](const QVariant&) {}));
    if (name == "groupId") {
        const auto group = ShelfArrangement::groupWithName("诗词");
        // Puts a book into the group before its id is handed out, so the page has something to
        // show.
        ShelfArrangement::moveBooks({"tang300"}, group->_id);
        return group->_id;
    }
    if (name == "articleInfo")
        return QVariant::fromValue(NSDictionaryObject::objectWithNSDictionary(
            {{"articleType", 1}, {"articleID", QString::number(Posts::discussed)}, {"channelID", ""}}));
    // The Ref shares the order that this object keeps. Pages that take the business and pages that
    // take its first order so speak of the same one.
    if (type == "OrderBusiness") return QVariant::fromValue(Ref(&order()));
    if (name == "order") return QVariant::fromValue(order().orderDetail()->firstOrder());
    if (name == "managerBusiness") return QVariant::fromValue(make<AddressManagerBusiness>());
    if (name == "gifts") {
        const auto gift = make<Gift>();
        gift->gift_name = "茶经";
        return QVariant::fromValue(QList{gift});
    }
    if (type == "PlanDetail") return QVariant::fromValue(plan().plan());
    // Relies on the plan having at least one training, as first() of an empty list isn't allowed.
    if (type == "Trainings") return QVariant::fromValue(plan().plan()->trainings.first());
    if (name == "allViewModels") return QVariant::fromValue(plan().trainsCellViewModels);
    if (type == "PurchaseRequest") {
        const auto purchase = make<PurchaseRequest>();
        purchase->totalPrice = 499;
        return QVariant::fromValue(purchase);
    }
    if (type == "UserBaseInfo") {
        const auto author = make<UserBaseInfo>();
        author->nickName = "陈砚秋";
        return QVariant::fromValue(author);
    }
    return {};
}

// Placed once and then reused. The cart is filled first, because the business is made from that
// cart's id and loadOrder() needs something in it. The reference lives as long as this object,
// which holds the Ref.
OrderBusiness& PageParameters::order() {
    if (placedOrder) return *placedOrder;
    fillPaperCart(seller.world(), People::lin);
    placedOrder = OrderBusiness::businessWithCartID(cartIdOf(Cart::paper, People::lin));
    AppTest::ended(placedOrder->loadOrder());
    return *placedOrder;
}

// Lin joins in the world before the details are fetched, so that the answer already knows of it.
// Later calls return the same plan, even if she has quit it meanwhile.
ReadPlanDetailBusiness& PageParameters::plan() {
    if (joinedPlan) return *joinedPlan;
    seller.world().transaction([&] { joinPlan(seller.world(), People::lin, Plans::poems); });
    joinedPlan = make<ReadPlanDetailBusiness>();
    AppTest::ended(joinedPlan->fetchReadPlanDetailWithPlanId(QString::number(Plans::poems), 0, {}));
    // Lets what follows the answer finish before anybody reads the plan or its view models.
    AppTest::settle();
    return *joinedPlan;
}
