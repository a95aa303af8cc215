#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

// What a program was started with, as name=value. The case of a name does not matter; a name alone has an empty value.
class EnvironmentArguments {
 public:
  explicit EnvironmentArguments(const std::vector<std::string>& words);

  bool Has(const std::string& name) const;
  std::string Get(const std::string& name, const std::string& otherwise = {}) const;
  // Throws when the value is no number that could be meant.
  double Number(const std::string& name, double otherwise) const;
  const std::map<std::string, std::string>& All() const { return values_; }  // names in small letters

 private:
  std::map<std::string, std::string> values_;
};

class IEnvironmentArgumentHandler {
 public:
  virtual ~IEnvironmentArgumentHandler() = default;
  virtual bool IsValidArgument(const EnvironmentArguments& arguments) const = 0;
  virtual void Activate(const EnvironmentArguments& arguments) = 0;
};

// Lets everybody act who is meant by the arguments.
class EnvironmentArgumentHelper {
 public:
  explicit EnvironmentArgumentHelper(EnvironmentArguments arguments) : arguments_(std::move(arguments)) {}

  void AddHandler(std::shared_ptr<IEnvironmentArgumentHandler> handler) { handlers_.push_back(std::move(handler)); }
  bool HasValidHandler() const;
  void ActivateHandler();

 private:
  EnvironmentArguments arguments_;
  std::vector<std::shared_ptr<IEnvironmentArgumentHandler>> handlers_;
};
