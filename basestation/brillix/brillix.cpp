// The base station as a class for programs that do not link with its library.

#include "basestation/BrixRemVB.h"
#include "platform/host/classes.h"

#include <algorithm>

namespace {

using host::CallFunction;
using host::Value;
using Arguments = std::span<const Value>;

// The argument may be left out, which counts as false. One that is given must hold a bool, as
// std::get does not convert.
Value Status(Arguments arguments)
{
    const bool quick = !arguments.empty() && std::get<bool>(arguments[0]);
    return BXStatus(quick);
}

Value GetDataAsNumString(Arguments arguments)
{
    // Starts as an empty string, so that the result is empty too when the call writes nothing. The
    // call is told the size of the buffer, and the returned string is a copy that outlives it.
    char text[32] = "";
    BXGetDataAsNumStringForRem(std::get<int>(arguments[0]), sizeof text, text);
    return std::string(text);
}

// In the order of their numbers, 1 to 30.
constexpr host::Method Methods[] = {
    {"InitComPort", CallFunction<BXInitComPort>},
    {"InitComPortTryFirst", CallFunction<BXInitComPortTryFirst>},
    {"GetDataAsDouble", CallFunction<BXGetDataAsDoubleForRem>},
    {"SetNumberOfRemotes", CallFunction<BXSetNumberOfRemotes>},
    {"CloseComPort", CallFunction<BXCloseComPort>},
    {"Initialized", CallFunction<BXInitialized>},
    {"Status", Status},
    {"ClearSerialQueue", CallFunction<BXClearSerialQueue>},
    {"ClearRemoteQueue", CallFunction<BXClearRemoteQueue>},
    {"AllRemotesOff", CallFunction<BXAllRemotesOff>},
    {"RemoteOff", CallFunction<BXRemoteOff>},
    {"TurnOnRedLight", CallFunction<BXTurnOnRedLight>},
    {"TurnOnGreenLight", CallFunction<BXTurnOnGreenLight>},
    {"DoSingleKeyQuery", CallFunction<BXDoSingleKeyQuery>},
    {"NumResponses", CallFunction<BXNumResponses>},
    {"NumCurResponses", CallFunction<BXNumCurResponses>},
    {"NumNewResponses", CallFunction<BXNumNewResponses>},
    {"AnyNewResponses", CallFunction<BXAnyNewResponses>},
    {"PeekFrontRemote", CallFunction<BXPeekFrontRemote>},
    {"RemoveFrontRemote", CallFunction<BXRemoveFrontRemote>},
    {"RemoveRemote", CallFunction<BXRemoveRemote>},
    {"FlashAllLights", CallFunction<BXFlashAllLights>},
    {"InitComPortWithHandle", CallFunction<BXInitComPortWithHandle>},
    {"GetHComPort", CallFunction<BXGetHComPort>},
    {"GetComPort", CallFunction<BXGetComPort>},
    {"ProgramRemote", CallFunction<BXProgramRemote>},
    {"GetDataAsTF", CallFunction<BXGetDataAsTFForRem>},
    {"GetDataAsYN", CallFunction<BXGetDataAsYNForRem>},
    {"GetDataAsMC", CallFunction<BXGetDataAsMCForRem>},
    {"GetDataAsNumString", GetDataAsNumString},
};
// Catches a method added or dropped by mistake, which would shift the numbers of those after it.
// It does not notice two that have changed places.
static_assert(std::size(Methods) == 30);

// Every object drives the one station of the process.
class BaseStation : public host::Object
{
public:
    // Looks the name up from the front of the table and passes the arguments on as they came;
    // checking them is left to the function called. An unknown name throws before anything reaches
    // the station.
    Value Invoke(std::string_view name, Arguments arguments) override
    {
        const auto method = std::ranges::find(Methods, name, &host::Method::Name);
        if (method == std::end(Methods))
            throw std::invalid_argument("BaseStation has no method " + std::string(name));
        return method->Call(arguments);
    }
};

// Each call makes a new object, but the class has no fields, so none of them holds a state of its
// own.
std::shared_ptr<host::Object> Create()
{
    return std::make_shared<BaseStation>();
}

} // namespace

// A const in a namespace is otherwise local to its file; extern "C" makes it visible outside,
// under its plain name. Create stays local and is reached through this pointer.
extern "C" const host::Class zt_class = {"{EE066E02-04A1-404C-B6D6-C7F3350C93CD}", Create};
