/*
 * Wraps a receiver in two functions, one for a request's end and one for its progress, and gives
 * both to WebRequestHelper. Each tests the reference when it is called, not when the request
 * starts. A bundle is fetched by an ordinary Get and differs only in the method that is called at
 * the end.
 */
#include "spare/basics/WebReceivers.h"

template <class Receiver>
static auto EndOf(Ref<Receiver> receiver, void (Receiver::*receive)(const WebRequestError&, const std::string&)) {
  // Reference and method pointer are captured by value, because the function is still called after
  // EndOf has returned.
  return [=](const WebRequestError& error, const std::string& data) {
    if (receiver) ((*receiver).*receive)(error, data);
  };
}
static auto ProgressOf(Ref<IProgressReceiver> receiver) {
  return [receiver](float progress) {
    if (receiver) receiver->ProgressDownload(progress);
  };
}

int WebReceivers::Get(const std::string& url, float timeout, Ref<IWebRequestReceiver> receiver) {
  return WebRequestHelper::Get(url, timeout, EndOf(receiver, &IWebRequestReceiver::ReceiveWebResponse),
                               ProgressOf(receiver));
}

int WebReceivers::Post(const std::string& url, const std::string& data, float timeout,
                       Ref<IWebRequestReceiver> receiver) {
  return WebRequestHelper::Post(url, data, timeout, EndOf(receiver, &IWebRequestReceiver::ReceiveWebResponse),
                                ProgressOf(receiver));
}

int WebReceivers::DownloadAssetBundle(const std::string& url, float timeout,
                                      Ref<IAssetBundleDownloadReceiver> receiver) {
  return WebRequestHelper::Get(url, timeout, EndOf(receiver, &IAssetBundleDownloadReceiver::ReceiveDownload),
                               ProgressOf(receiver));
}
