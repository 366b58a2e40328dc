#pragma once
// Objects made by the id of their class. The class lives in a module, which is loaded when it is first asked for.

#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>

namespace host {

// What a method takes and answers. Texts are single bytes.
using Value = std::variant<std::monostate, bool, int, double, std::string>;

// Lives as long as someone holds it:
//
//   std::shared_ptr<host::Object> station = host::CreateObject("{EE066E02-04A1-404C-B6D6-C7F3350C93CD}");
//   if (station && station->Call<bool>("InitComPortTryFirst", 3)) ...
//
// A method that the class has not, or a value of another type, is a fault of the program and throws.
class Object
{
public:
    virtual ~Object() = default;

    template <class Result = void, class... Arguments>
    Result Call(std::string_view method, const Arguments&... arguments)
    {
        const Value result = Invoke(method, std::initializer_list<Value>{Value(arguments)...});
        if constexpr (!std::is_void_v<Result>)
            return std::get<Result>(result);
    }

    virtual Value Invoke(std::string_view method, std::span<const Value> arguments) = 0;
};

// Null when no class has the id, or its module cannot be loaded.
std::shared_ptr<Object> CreateObject(std::string_view classId);

// For modules: what each exports as `zt_class`.
struct Class
{
    std::string_view Id;
    std::shared_ptr<Object> (*Create)();
};

struct Method
{
    std::string_view Name;
    Value (*Call)(std::span<const Value> arguments);
};

// Makes a method of a function.
template <auto Function>
Value CallFunction(std::span<const Value> arguments)
{
    const auto call = [&]<class Result, class... Types>(Result (*function)(Types...)) -> Value {
        if (arguments.size() != sizeof...(Types))
            throw std::invalid_argument("wrong number of arguments");
        return [&]<size_t... I>(std::index_sequence<I...>)->Value
        {
            if constexpr (!std::is_void_v<Result>)
                return function(std::get<Types>(arguments[I])...);
            function(std::get<Types>(arguments[I])...);
            return {};
        }
        (std::index_sequence_for<Types...>());
    };
    return call(Function);
}

} // namespace host
