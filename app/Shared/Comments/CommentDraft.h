#pragma once

#include "app/Services/Posting/Draft.h"
#include "app/ZQ50API/Comment/CommentActions.h"

// What stands in the input bar of a page with comments: the reply that was begun there, else the comment.
//
// A comment that is half-written is offered on every page with the same key, until it is sent from one. From
// then on it is that page's alone, as pictures and replies are from the beginning.
class CommentDraft : public Object {
    Q_OBJECT
public:
    // Where the common key is of one page alone, a comment that is handed back is offered under another one.
    CommentDraft(const QString& commonKey, TargetSource::Kind source, const QString& targetId,
                 const QString& nextKey = {});

    const Ref<Draft> comment; // this page's, with its pictures; they wait while a reply is written

    QString text() const { return written()->text(); }
    void setText(const QString& text);
    void endEditing(); // gives up what has arrived, and a reply that says nothing
    bool isOnItsWay() const { return written()->isOnItsWay(); }
    AsyncTask<> sending() const { return written()->sending(); }

    // Begins a reply, which is in the bar until it is sent or emptied. A half-written comment waits; a reply
    // goes on with its text.
    void answer(const NewComment& answered, const QString& name, const QString& placeholder);
    bool isReply() const { return !reply->value("commentParentId").isNull(); }
    QString answeredName() const { return reply->value("name").toString(); }
    QString placeholder() const; // that names whom it answers; null for a comment

    NewComment content() const; // without its pictures
    const Ref<Draft>& toSend() const;
    void noteListed(const CommentListItemModel& listed); // as Draft's
    void clearIfArrived();
    // What it answers, or is about, has been deleted: a reply becomes a comment here, and a comment is
    // offered on the next page.
    void handBack();
    void handOn(); // the page's thing has been deleted: all that was written there is offered on the next one

    Q_SIGNAL void changed();

private:
    const Ref<Draft>& written() const;

    const Ref<Draft> common, reply, next;
    bool isEditingComment = false; // else the common one would follow the last letter that is deleted
};
