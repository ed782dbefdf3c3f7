#include "app/ZQ50UI/Popup/AskingInTurn.h"

#include <QPointer>

namespace {
QList<std::function<Ref<Object>()>> waitingQuestions;
QPointer<Object> openQuestion; // it keeps itself until it is answered

void askNext() {
    while (!openQuestion && !waitingQuestions.isEmpty()) {
        const Ref<Object> question = waitingQuestions.takeFirst()();
        openQuestion = question.get();
        if (question) QObject::connect(question.get(), &QObject::destroyed, askNext);
    }
}
}

void askInTurn(const std::function<Ref<Object>()>& ask) {
    waitingQuestions << ask;
    askNext();
}
