/*
 * The page lists a post's voters under a label with their total. It hands its business to the
 * table's base class, then asks for the first voters with an empty cursor, and the label follows
 * the count in the business's request. An event from a row opens the page of its voter.
 */
#include "app/BookBar/Vote/Detail/VotedPeopleListController.h"

#include "app/Links/UserPages.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(VotedPeopleCell)
REGISTER_CLASS(VotedPeopleListController)

void VotedPeopleCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto voter = refIn<VotedUsers>(model);
    if (!voter || isTemplateLayoutCell) return;
    // A voter without a user record gets an empty one, so the lines below need no null checks and
    // the row still shows when the vote was cast.
    const Ref<UserBaseInfo> person = voter->userBaseInfo ? voter->userBaseInfo : make<UserBaseInfo>();
    votedPeopleIcon->setImageWithURL(person->custImg, UIImage::imageNamed("ZQ_USER_DEFAULT"));
    votedPeopleIcon->configVIconHidden(!isChannelOwner(person->channelOwner));
    lblVotedPeopleName->setText(shownName(person->nickName));
    // voteTime is in milliseconds and the division drops the rest: 1700000000999 becomes
    // 1700000000 seconds.
    lblVotedTime->setText(
        ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(voter->voteTime / 1000)));
}

void VotedPeopleListController::buildData() {
    business = votersBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 50;
}

void VotedPeopleListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    // The observation stands before the first load starts, so it sees the count which that load
    // brings.
    observe(votersBusiness.get(), "votedPeopleRequest.userCount", this, [this](const QVariant& count) {
        lblTotalVotedPeopleCount->setText(QString("共有%1人参与投票").arg(count.toLongLong()));
    });
    loadData({});
}

void VotedPeopleListController::loadData(const QVariant& cursor) {
    showLoading(votersBusiness->loadVotedPeopleListWithMediaDigestId(QString::number(mediaDigestID), cursor));
}

void VotedPeopleListController::handleVotedPeopleCellEvent(VotedPeopleCell* cell, const NSIndexPath&, int,
                                                           UIView*) {
    openPersonalPage(valueAtPath(cell->model(), "userBaseInfo.pubCustId").toString());
}

#include "moc_VotedPeopleListController.cpp"
