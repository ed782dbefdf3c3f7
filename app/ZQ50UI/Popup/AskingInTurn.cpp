#include "app/ZQ50UI/Popup/AskingInTurn.h"

namespace {
QList<std::function<Ref<PopupController>()>> waitingQuestions;
QPointer<PopupController> openQuestion;

void askNext() {
    if (waitingQuestions.isEmpty() || (openQuestion && openQuestion->isPresented())) return;
    const Ref<PopupController> question = waitingQuestions.takeFirst()();
    openQuestion = question.get();
    QObject::connect(openQuestion, &PopupController::closed, openQuestion, askNext);
}
}

void askInTurn(const std::function<Ref<PopupController>()>& ask) {
    waitingQuestions << ask;
    askNext();
}
