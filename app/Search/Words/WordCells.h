#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQLabel.h"
#include "platform/ui/UIButton.h"

// What the rows of words tell the search page. A tapped word is the event's fourth value.
namespace WordEvent {
enum { LeftRecord = 0, RightRecord = 2, LeftHotWord = 3, RightHotWord = 5, Suggestion = 9 };
}

// One or two words side by side; its model is their list.
class WordPairCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, leftButton)
    FIELD(Ref<UIButton>, rightButton)
public:
    void setModel(const QVariant& model) override;

    Q_SLOT void leftTapped() { wordTapped(0); }
    Q_SLOT void rightTapped() { wordTapped(1); }

protected:
    QStringList words() const { return model().toStringList(); }
    virtual void wordTapped(int position) = 0;
};

class RecordCell : public WordPairCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, rightImageView)
public:
    void setModel(const QVariant& model) override;

protected:
    void wordTapped(int position) override;
};

class HotWordCell : public WordPairCell {
    Q_OBJECT
protected:
    void wordTapped(int position) override;
};

class ClearRecordCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, clearButton)
public:
    Q_SLOT void clearTapped();
};

// Its model is a SearchSugs.
class SearchSugsCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQLabel>, sugsWordLabel)
public:
    void setModel(const QVariant& model) override;

    QString word() const { return valueAtPath(model(), "sug").toString(); }
    Q_SLOT void tapped();
};
