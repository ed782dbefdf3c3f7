/*
 * Declares a page that gets its author, article and channel by route and keeps the offered amounts
 * beside the views that show them. buttonViews, lingdangs and lingdangCount belong together by
 * index, so their order must agree.
 */
#pragma once

#include "app/Discover/Tipping/DaShangBusiness.h"
#include "app/ZQ50UI/Widgets/ZQTextView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Network/ZQRequest.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// sb://Discover/DaShangViewController: gives the author of an article gold bells.
class DaShangViewController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(Ref<UserBaseInfo>, userBaseInfo) // the author
    FIELD(QString, digestId)
    FIELD(QString, cId) // the article's channel

    FIELD(Ref<UIImageView>, headerView)
    FIELD(Ref<UIImageView>, vView)
    FIELD(Ref<UILabel>, targetName)
    FIELD(Ref<UILabel>, yueLable)
    FIELD(QList<Ref<UIView>>, buttonViews) // the amounts on offer
    FIELD(QList<Ref<UILabel>>, lingdangs)  // their labels
    FIELD(Ref<ZQTextView>, inputLingdang)
    FIELD(Ref<UIButton>, confirm)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;

private:
    void loadPresets();
    void showPresets(const QStringList& amounts);
    void keepToDigits();
    void markPreset();
    Q_SLOT void confirmTapped();
    AsyncTask<> tellRefusal(const Error& error, qint64 amount);

    // Exists from construction on, so buildData can hand it to the base class and connect to it at
    // once.
    const Ref<DaShangBusiness> tips = make<DaShangBusiness>();
    // Bare numbers as text, without the word that the labels add.
    QStringList lingdangCount;
    // While this is false, each network return asks for the amounts again.
    bool hasPresets = false; // those of the servers
};
