#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/Command.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/web/UIWebView.h"

// A post at the head of its page, with the buttons that are due to whoever looks. It does nothing itself: its
// command gets the tuple (header, event, sender). A layout file may leave out the views from the web view on.
class PostDetailHeaderView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headImageView)
    FIELD(Ref<UIImageView>, vImageView)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UIImageView>, titleImageView) // the badge of a bar master
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UIView>, topView) // holds the master's three buttons
    FIELD(Ref<UIButton>, topButton)
    FIELD(Ref<UIButton>, perfectButton)
    FIELD(Ref<UIButton>, deleteButton)
    FIELD(Ref<UIButton>, deleteMyButton) // the author deletes, others report
    FIELD(Ref<UILabel>, titleLabel)

    FIELD(Ref<UIWebView>, contentWebView)
    FIELD(Ref<NSLayoutConstraint>, webViewHeightConstraint)
    FIELD(Ref<NSLayoutConstraint>, roomForBody) // that is still on its way
    FIELD(Ref<UIView>, lookOverSuperView)       // leads to what the post shares
    FIELD(Ref<UILabel>, lookOverBookOrPostLabel)
    FIELD(Ref<UIButton>, comeFromButton)
    FIELD(Ref<UILabel>, praiseLable)
    FIELD(Ref<UILabel>, commentLabel)
    FIELD(Ref<UILabel>, viewsLabel)

public:
    enum Event { Author = 9, Top, Wonderful, Delete, DeleteOrReport, SharedItem };

    quint64 comeFrom = 0; // set before the post
    Ref<Command> command;

    const Ref<BarPostListModel>& detailModel() const { return post; }
    void setDetailModel(const Ref<BarPostListModel>& model); // null changes nothing

    QString changeFontWithHtmlString(const QString& html) const;
    void awakeFromNib() override;

private:
    void showTime();
    void showAuthor();
    void showDeeds(const Deeds& deeds);
    void showButtons();
    void showBody();
    void showOrigins();
    void tell(Event event, UIView* sender);

    Ref<BarPostListModel> post;
    Subscription following;
};
