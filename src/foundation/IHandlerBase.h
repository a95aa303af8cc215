#pragma once

// What a view can be asked: to show its data as it is now.
class IHandlerBase {
 public:
  virtual void DoDataExchange() {}

 protected:
  ~IHandlerBase() = default;
};

// The mark of the board's views.
class IWidget {
 protected:
  virtual ~IWidget() = default;
};
