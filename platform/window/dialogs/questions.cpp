// Code that other threads want run in the thread of the windows, mostly to ask a person. Once the program ends nobody
// answers any more, and nobody may wait for it.

#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"
#include "platform/window/application.h"

#include <QApplication>
#include <QThread>

#include <deque>
#include <future>
#include <mutex>

namespace {

struct Question
{
    const std::function<intptr_t()>& Code;
    std::promise<intptr_t> Answer;
};

std::mutex guard;
std::deque<Question*> waiting;
bool isTaken = true;

void AnswerFirst()
{
    Question* question = nullptr;
    {
        std::lock_guard lock(guard);
        if (waiting.empty())
            return;
        question = waiting.front();
        waiting.pop_front();
    }
    intptr_t answer = 0;
    host::Guarded([&] { answer = question->Code(); });
    question->Answer.set_value(answer);
}

} // namespace

void host::TakeQuestions(bool on)
{
    std::lock_guard lock(guard);
    isTaken = on;
    for (Question* question : std::exchange(waiting, {}))
        question->Answer.set_value(0);
}

intptr_t InWindowThread(const std::function<intptr_t()>& code)
{
    QApplication& application = Toolkit();
    if (QThread::currentThread() == application.thread())
        return code();
    Question question{code, {}};
    std::future<intptr_t> answer = question.Answer.get_future();
    {
        std::lock_guard lock(guard);
        if (!isTaken)
            return 0;
        waiting.push_back(&question);
    }
    QMetaObject::invokeMethod(&application, AnswerFirst, Qt::QueuedConnection);
    return answer.get();
}
