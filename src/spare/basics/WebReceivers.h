#pragma once

#include "net/WebRequestHelper.h"

// Requests for components that would rather be called by name than hand in functions. Whoever is gone by the end hears
// nothing. They give the request's number, by which WebRequestHelper stops it.

class IProgressReceiver {
 public:
  virtual void ProgressDownload(float progress) = 0;

 protected:
  virtual ~IProgressReceiver() = default;
};
class IWebRequestReceiver : public IProgressReceiver {
 public:
  virtual void ReceiveWebResponse(const WebRequestError& error, const std::string& res) = 0;
};
class IAssetBundleDownloadReceiver : public IProgressReceiver {
 public:
  virtual void ReceiveDownload(const WebRequestError& error, const std::string& bundle) = 0;
};

class WebReceivers {
 public:
  static int Get(const std::string& url, float timeout, Ref<IWebRequestReceiver> receiver);
  static int Post(const std::string& url, const std::string& data, float timeout, Ref<IWebRequestReceiver> receiver);
  // A bundle of assets, as the bytes that came.
  static int DownloadAssetBundle(const std::string& url, float timeout, Ref<IAssetBundleDownloadReceiver> receiver);
};
