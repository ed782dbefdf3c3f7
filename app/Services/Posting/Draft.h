#pragma once

#include "app/Services/Posting/PictureStore.h"
#include "platform/core/AsyncTask.h"

class UIView;

// What somebody writes is one thing until it has arrived: one live record for each text, which all open pages
// share.
//     draft = Draft::of("feedbackDraft");
//     draft->bind(*textView); // shows the text, and takes what is typed
//     …
//     draft->send([this] { return business->addFeedback(draft->text()); });
//
// - Being written, it is stored at each change, and there again after a restart.
// - On its way, it shows as such in its fields, and can neither be changed nor sent again.
// - Once it has arrived it is empty, everywhere. What has failed can be written on.
//
// It is its writer's. When the user changes, open pages show the text of the new one; a guest who signs in
// takes along what he has just written. An earlier text of his account then makes way: it is there again when
// the page is opened after the new one has arrived.
class Draft : public Object {
    Q_OBJECT
public:
    static Ref<Draft> of(const QString& key); // the current user's
    static bool isOneBeingWritten();          // an open page holds something that hasn't arrived

    // Texts, stars, whom it answers … by name, of the kinds that a property list holds.
    QVariant value(const QString& name) const;
    void set(const QString& name, const QVariant& value) { setValues({{name, value}}); }
    void setValues(const QVariantMap& values); // the others stay
    QString text() const { return value("text").toString(); }

    // Their files go with it.
    const PictureStore::Pictures& pictures() const;
    QVariantMap pictureFiles() const;        // as BarUpLoadImageBusiness takes them
    bool addPicture(const UIImage& picture); // false when it can't be kept
    void removePicture(int index);

    bool isEmpty() const;
    void clear();
    void forgetWhenClosed();   // the way back gives it up; only an application that ends leaves it
    static void rememberAll(); // their pages close, but not by the way back
    void takeUpEarlier();      // that had made way; of() does so, and a page that is shown again without it

    // It has arrived when the task succeeds, whoever is signed in by then: so the task may not end with its
    // page or business. Nothing is sent, and the task is a cancelled one, while it is on its way already.
    template <typename Send>
    auto send(Send send) {
        using Task = decltype(send());
        if (isOnItsWay()) return Task::cancelled();
        const Task task = send();
        waitFor(task.withoutValue());
        return task;
    }
    bool isOnItsWay() const;
    // By which the servers know it from its first sending until it has arrived (RequestIds.h): a version that
    // is changed meanwhile takes the place of one whose answer was lost. Whoever takes out all that was
    // written, or replaces most of the words, begins something new. Where there are several places to send it
    // to, add the place: there it is something new, too.
    QString requestId(const QStringList& words);
    // The servers list these words, perhaps the first of them, as this user's, written at that time of theirs
    // (in seconds since 1970). If they went out from here, only the answer was lost: what is written next, or
    // gets other pictures, is something new. A text that the list shows whole goes with the last page where
    // it is written, or by clearIfArrived: never under somebody's hands.
    void noteListed(const QStringList& words, double time);
    void clearIfArrived();
    // Succeeds when what is shown isn't on its way any more, be it by a failure or for another user.
    AsyncTask<> sending() const;

    // Shows it at once and after every change, until the view goes.
    void follow(const Context& view, const std::function<void()>& show);
    Q_SIGNAL void changed();

    // A text field or a text view keeps it alive.
    template <typename Field>
    void bind(Field& field, const QString& name = "text") {
        const auto show = [this, &field, name] {
            if (const QString now = value(name).toString(); field.text() != now) field.setText(now);
            lock(field, isOnItsWay());
        };
        follow(&field, show);
        connect(&field, &Field::textChanged, &field, [draft = Ref<Draft>(this), &field, name, show] {
            draft->set(name, field.text());
            if (draft->isOnItsWay()) show();
        });
    }

    static void lock(UIView& part, bool isLocked); // as a field whose text is on its way

    explicit Draft(const QString& key); // use of()
    ~Draft() override;

private:
    struct Text;

    void waitFor(const AsyncTask<>& task);
    void showCurrentUsers();
    void keep();
    static void watchUser();

    const QString key;
    std::shared_ptr<Text> written;
    bool isForgottenWhenClosed = false;
};
